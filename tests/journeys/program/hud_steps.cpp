// What of the main screen has no text and no name.

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/combat/level_ups.h"
#include "Classes/hud/main_ui.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "engine/nodes/progress_timer.h"
#include "tests/journeys/program/step.h"

namespace {

// For steps that can't do without the HUD: they fail with a reason instead of using a null
// pointer.
MainUI& runningHud() {
    if (!MainUI::getInstance()) throw std::runtime_error("there is no HUD");
    return *MainUI::getInstance();
}

void listHudButtons(const engine::Node& node, Json::Value& buttons) {
    // A hidden node ends the search for its whole branch, so a button in a closed menu isn't
    // listed even if it is visible itself.
    if (!node.isVisible()) return;
    // Buttons without an action are left out, but the search goes on among their children.
    if (const auto* const button = dynamic_cast<const ImageButton*>(&node); button && button->getAction()) {
        Json::Value& entry = buttons.append(Json::objectValue);
        const auto [width, height] = button->getContentSize();
        entry["action"] = button->getAction()->toString();
        entry["name"] = button->getNodeName();
        // The middle of the button, where a tap would hit it: at 80 by 40 that is (40, 20) in its
        // own space, then carried over to the world and to the screen.
        entry["at"] = placeOnScreen(button->convertToWorldSpace({width / 2, height / 2}));
    }
    for (const auto& child : node.getChildren()) listHudButtons(*child, buttons);
}

const JourneyStep kHudButtons{"hud_buttons", [](const Json::Value&) {
                                  Json::Value buttons = Json::arrayValue;
                                  // Before the scene exists the answer is an empty list, so a
                                  // journey can ask repeatedly while the game starts.
                                  if (!GameScene::getInstance()) return buttons;
                                  for (const auto& layer : GameScene::getInstance()->getGameMenu()->getChildren())
                                      listHudButtons(*layer, buttons);
                                  return buttons;
                              }};

const JourneyStep kHudState{"hud_state", [](const Json::Value&) {
                                Json::Value state;
                                state["experience"] = runningHud().getMainExpProgress()->getPercentage();
                                // The HUD tells when unlocking has ended, so the answer is turned
                                // round: true means that it is still going on.
                                state["unlocking"] = !runningHud().getFuncUnLockEndState();
                                return state;
                            }};

const JourneyStep kPostNotice{"post_notice", [](const Json::Value& args) {
                                  // The text goes to the menu together with a 64-bit packet id,
                                  // which reads as 0 when it is missing.
                                  GameScene::getInstance()->getGameMenu()->postMessage(args["text"].asString(),
                                                                                       {args["packet"].asUInt64()});
                                  return Json::Value();
                              }};

const JourneyStep kExpOfATask{"next_experience_is_of_a_task", [](const Json::Value&) {
                                  // Only sets the mark and gives no experience itself, so the step
                                  // must come before whatever brings the experience.
                                  GameScene::getInstance()->getGameWorld()->part<LevelUps>().taskFinished = true;
                                  return Json::Value();
                              }};

const JourneyStep kToggleMenu{"toggle_menu", [](const Json::Value&) {
                                  // Has no argument for open or closed; a journey that needs to
                                  // know reads "hud_buttons" afterwards.
                                  GameScene::getInstance()->showGameMenu();
                                  return Json::Value();
                              }};

}  // namespace
