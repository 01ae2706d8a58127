// What the desktop can't give a journey: a place on earth, and the panels that nothing opens.

#include "Classes/social/friends/call_friends_back.h"
#include "Classes/social/gifts/flowers.h"
#include "Classes/social/rob_money_date.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/user.h"
#include "tests/journeys/program/step.h"

namespace {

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

const JourneyStep kGrab{"grab_red_packet", [](const Json::Value& args) {
                            RobMoneyDate::getInstence()->checkNumber(args["id"].asUInt64());
                            return Json::Value();
                        }};

}  // namespace
