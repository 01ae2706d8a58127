/*
 * Reads and prods the game scene where a journey can't do so by touch. Some steps look at the
 * minimap, the settings or the hints in the front panel and answer with arrays. Others call what
 * the end of a payment, of a sharing or a trading run's start would call, and answer with null.
 * They go straight to the game's shared objects, so the scene, the hud or the panel that a step
 * uses must already be there.
 */
#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/map/touch_small_map.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/menu_controller.h"
#include "Classes/ui/panel/menu_manage.h"
#include "tests/journeys/program/step.h"

namespace {

/// The places of all that stands on the minimap's picture, the hero's arrow last.
const JourneyStep kMinimapDots{
    "minimap_dots", [](const Json::Value&) {
        // The dots are children of the last child of the widget "map". Another child added behind
        // that one would make this step read the wrong node.
        const engine::Node* const window = running::hud()->getSmallMap()->widgets()["map"].node();
        Json::Value dots(Json::arrayValue);
        window->getChildren().back()->eachChild([&](const engine::Node* dot) {
            // A dot's position counts in its parent's space, so it is the parent that converts it.
            dots.append(placeOnScreen(dot->getParent()->convertToWorldSpace(dot->getPosition())));
        });
        return dots;
    }};

const JourneyStep kSettings{
    "settings", [](const Json::Value&) {
        const GameSetData& settings = *GameSetData::getInstance();
        Json::Value switches(Json::arrayValue);
        // The answer carries no names. A journey can tell the switches apart only by their place
        // in this list, so a new one belongs at the end.
        for (const bool on : {settings.isBgSound(), settings.isEffectSound(), settings.isVisibleFriendInviteUI(),
                              settings.isVisibleOthersEffects(), settings.isVisibleMailAttachmentsKillUI(),
                              settings.isVisibleMailKillUI(), settings.isTouchWheel()})
            switches.append(on);
        return switches;
    }};

// The number goes to the scene as it came, without a check of its range.
const JourneyStep kPaymentEnds{"payment_ends", [](const Json::Value& args) {
                                   GameScene::isrechargeSuccess(args["result"].asInt());
                                   return Json::Value();
                               }};

const JourneyStep kShareEnds{"share_ends", [](const Json::Value&) {
                                 GameScene::shareIsFinished();
                                 return Json::Value();
                             }};

const JourneyStep kRunBegins{"trading_run_begins", [](const Json::Value& args) {
                                 // Both the scene and its menu must exist. The time left is shown
                                 // before the notice is posted.
                                 GameMenu& menu = *GameScene::getInstance()->getGameMenu();
                                 menu.showRunLeftTime(args["seconds"].asInt());
                                 menu.postMessage(args["notice"].asString(), {});
                                 return Json::Value();
                             }};

/// As a task does whose goal lies in a dungeon.
const JourneyStep kTaskSeeksDungeon{"task_seeks_dungeon", [](const Json::Value&) {
                                        // Only the flag is set here. Whatever acts on it does so
                                        // later, in the frames that follow.
                                        store().worldMapDungeonInfo = true;
                                        return Json::Value();
                                    }};

/// The badges and the fingers in the panel in front.
const JourneyStep kDungeonHints{
    "dungeon_hints", [](const Json::Value&) {
        // Hints are known by these tags alone, so they must match those that the panels give to
        // their badges and fingers.
        constexpr int kBadge = 1002, kFinger = 998;
        Json::Value hints(Json::arrayValue);
        // A std::function, because the lambda has to name itself to go down the tree. A node is
        // listed before its children, and visibility isn't asked, so hidden hints are listed too.
        const std::function<void(const engine::Node*)> look = [&](const engine::Node* node) {
            if (node->getTag() == kBadge || node->getTag() == kFinger)
                hints.append(node->getTag() == kBadge ? "badge" : "finger");
            node->eachChild(look);
        };
        look(running::panels()->getController());
        return hints;
    }};

}  // namespace
