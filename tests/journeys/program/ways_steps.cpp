// The ways into the panels, taken without the widget that leads there.
#include "Classes/chat/room/chat_links.h"
#include "Classes/hud/main_ui.h"
#include "Classes/social/mail/mail_links.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "tests/journeys/program/step.h"

namespace {

// Turns a plain function of one value into a step. The value comes from the key "way" whatever the
// step, so the functions below needn't know the arguments' layout. A missing "way" reaches them as
// null, which they read as 0 or as an empty string.
JourneyStep::Act taking(void (*way)(const Json::Value&)) {
    return [way](const Json::Value& args) {
        way(args["way"]);
        return Json::Value();
    };
}

Json::Value listOpeners(const Json::Value&) {
    Json::Value names(Json::arrayValue);
    // Copied into strings, so the answer doesn't depend on the memory behind the views.
    for (const std::string_view name : PanelOpener::names()) names.append(std::string(name));
    return names;
}

void doHudAction(const Json::Value& name) {
    // The event just points to the action, and both live on the stack until itemAction returns.
    Action action(name.asString());
    ActionEvent event{nullptr, &action};
    MainUI::getInstance()->itemAction(nullptr, &event);
}

void tapFunction(const Json::Value& id) { openFunction(id.asInt()); }
void takeGoTo(const Json::Value& id) { GameWorld::openFunc(id.asInt()); }
// The point is the middle of the 960 x 640 layout, standing in for the place of a tap.
void tapChatLink(const Json::Value& link) { followChatLink(link.asString(), {480, 320}, FriendOffer::AnyNation); }

void tapMailLink(const Json::Value& link) {
    // The cast drops the link's result on purpose: the step answers null whatever comes of it. A
    // question that the link raises is put to the player as usual.
    static_cast<void>(followMailLink(link.asString(), [](Question question) { askPlayer(std::move(question)); }));
}

const JourneyStep kOpeners{"openers", listOpeners};
const JourneyStep kHudAction{"hud_action", taking(doHudAction)};
const JourneyStep kFunction{"function", taking(tapFunction)};
const JourneyStep kGoTo{"go_to", taking(takeGoTo)};
const JourneyStep kChatLink{"chat_link", taking(tapChatLink)};
const JourneyStep kMailLink{"mail_link", taking(tapMailLink)};

}  // namespace
