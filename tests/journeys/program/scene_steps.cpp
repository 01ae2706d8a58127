#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/chat/kx_debug.h"
#include "Classes/hud/main_ui.h"
#include "Classes/map/touch_small_map.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/ui/helper/running.h"
#include "tests/journeys/program/step.h"

namespace {

/// The places of all that stands on the minimap's picture, the hero's arrow last.
const JourneyStep kMinimapDots{
    "minimap_dots", [](const Json::Value&) {
        const engine::Node* const window = running::hud()->getSmallMap()->widgets()["map"].node();
        Json::Value dots(Json::arrayValue);
        window->getChildren().back()->eachChild([&](const engine::Node* dot) {
            dots.append(placeOnScreen(dot->getParent()->convertToWorldSpace(dot->getPosition())));
        });
        return dots;
    }};

const JourneyStep kSettings{
    "settings", [](const Json::Value&) {
        const GameSetData& settings = *GameSetData::getInstance();
        Json::Value switches(Json::arrayValue);
        for (const bool on : {settings.isBgSound(), settings.isEffectSound(), settings.isVisibleFriendInviteUI(),
                              settings.isVisibleOthersEffects(), settings.isVisibleMailAttachmentsKillUI(),
                              settings.isVisibleMailKillUI(), settings.isTouchWheel()})
            switches.append(on);
        return switches;
    }};

const JourneyStep kPaymentEnds{"payment_ends", [](const Json::Value& args) {
                                   GameScene::getInstance()->isrechargeSuccess(args["result"].asInt());
                                   return Json::Value();
                               }};

const JourneyStep kRunBegins{"trading_run_begins", [](const Json::Value& args) {
                                 GameMenu& menu = *GameScene::getInstance()->getGameMenu();
                                 menu.showRunLeftTime(args["seconds"].asInt());
                                 menu.postMessage(args["notice"].asString(), 0);
                                 return Json::Value();
                             }};

const JourneyStep kDebugCommand{"debug_command", [](const Json::Value& args) {
                                    return Json::Value(KXDebug::debugCommand(args["text"].asString()));
                                }};

}  // namespace
