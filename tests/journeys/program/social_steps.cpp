// What the desktop can't give a journey: a place on earth, and the panels that nothing opens.

#include "Classes/social/friends/call_friends_back.h"
#include "Classes/social/function_menu.h"
#include "Classes/social/gifts/flowers.h"
#include "Classes/social/gifts/rob_money_date.h"
#include "Classes/social/mail/kx_mail_ui.h"
#include "Classes/social/mail/mail_list_ui.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/units/hero/user.h"
#include "tests/journeys/program/step.h"

namespace {

// Needs a hero on the map, since the pointer is used at once. jsoncpp reads a missing key as null
// and null as 0, so a call with just "east" also sets the latitude to 0.
const JourneyStep kLocateHero{"locate_hero", [](const Json::Value& args) {
                                  running::hero()->setLongitude(args["east"].asFloat());
                                  running::hero()->setLatitude(args["north"].asFloat());
                                  return Json::Value();
                              }};
const JourneyStep kOpenRecall{"open_recall", [](const Json::Value&) {
                                  showPanel(CallFriendsBack::node());
                                  return Json::Value();
                              }};
const JourneyStep kOpenFlowers{"open_flowers", [](const Json::Value&) {
                                   showPanel(FlowerBabyRankList::node());
                                   return Json::Value();
                               }};

// The id is read as 64 bits, so one above 4294967295 arrives whole.
const JourneyStep kGrab{"grab_red_packet", [](const Json::Value& args) {
                            RobMoneyDate::getInstence()->checkNumber(args["id"].asUInt64());
                            return Json::Value();
                        }};

// The menu gets its entries in the order the journey lists them. Without "entries" the loop runs
// over null, which has no elements, and the menu gets an empty list. Unlike the packet's id, this
// one is read as 32 bits: jsoncpp throws for a larger number instead of cutting it.
const JourneyStep kOpenPlayerMenu{
    "open_player_menu", [](const Json::Value& args) {
        std::vector<int> entries;
        for (const Json::Value& entry : args["entries"]) entries.push_back(entry.asInt());
        showPanel(FunctionMenu::ofPlayer(FunctionMenu::kOfMap, entries, args["id"].asUInt(), args["player"].asString(),
                                         {950, 10}));
        return Json::Value();
    }};

const JourneyStep kClosePanels{"close_panels", [](const Json::Value&) {
                                   // On the way to another map there are none.
                                   if (running::panels()) running::panels()->closeAllMenu();
                                   return Json::Value();
                               }};

// The selection has to come first: doDelete takes no arguments, so what it deletes can depend just
// on what the inbox itself holds. The inbox belongs to the mail UI and must exist by now, because
// its pointer is used unchecked.
const JourneyStep kDeleteAllMails{"delete_all_mails", [](const Json::Value&) {
                                      MailListUI* const inbox = KXMailUI::getInstance()->getMailListUI();
                                      inbox->doSelectAll();
                                      inbox->doDelete();
                                      return Json::Value();
                                  }};

}  // namespace
