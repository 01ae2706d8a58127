/*
 * Steps for the parts of the HUD around the hero's icon and the skill buttons. Some put something
 * in, such as the state of a controller or a flying skill button; others read what is shown, such
 * as the cast bar and the quick functions. The HUD must exist for those that go through MainUI.
 */
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/charge_ui.h"
#include "Classes/hud/panels/kx_fast_skill_panel.h"
#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/host/gamepad.h"
#include "tests/journeys/program/step.h"

namespace {

/// What the host would read from a controller.
const JourneyStep kGamepad{"gamepad", [](const Json::Value& args) {
                               // Static, so that all calls report to the same gamepad and it
                               // outlives the step. A state holds until the next report: to
                               // release a button, a journey calls again without its bit.
                               static engine::Gamepad gamepad;
                               gamepad.report({{args["x"].asFloat(), args["y"].asFloat()}, args["buttons"].asUInt()});
                               return Json::Value();
                           }};

/// How full the newest bar of a cast is; -1 without one.
const JourneyStep kCastBar{"cast_bar", [](const Json::Value&) {
                               // No real percentage is negative, so -1 can't be mistaken for a bar
                               // that is still empty. Each bar found overwrites the one before,
                               // and the last child wins.
                               int percentage = -1;
                               for (const auto& child : MainUI::getInstance()->getTouchHeroIcon()->getChildren())
                                   if (const auto* const bar = dynamic_cast<const ChargeUI*>(child.get()))
                                       percentage = bar->getPercentage();
                               return Json::Value(percentage);
                           }};

/// Which of them are shown, the attack button first.
const JourneyStep kSkillButtons{
    "skill_buttons", [](const Json::Value&) {
        Json::Value shown;
        // The place completes the widget's name: "Normal" leads to "fastSkillNormal". The answer
        // keeps this order.
        for (const std::string place : {"Normal", "First", "Second", "Third", "Special"}) {
            const Widget canvas =
                Widget(MainUI::getInstance()->getFastSkillPanel()->getCurrentSurfaceNode())["fastSkill" + place];
            // The canvas alone doesn't tell: its last child must be visible as well. The children
            // are looked at only when the canvas is shown.
            shown.append(canvas.isShown() && canvas.node()->getChildren().back()->isVisible());
        }
        return shown;
    }};

// As scripts do.
const JourneyStep kAllowFunctionDrags{"allow_function_drags", [](const Json::Value&) {
                                          // The same flag that "lead_to_forge" clears.
                                          store().mainFuncPanelLongTouch = true;
                                          return Json::Value();
                                      }};

const JourneyStep kFlySkillButton{"fly_skill_button", [](const Json::Value& args) {
                                      // Missing arguments read as 0, that is, the button of index
                                      // 0 in no time.
                                      hudSkills::runAction(args["index"].asInt(), args["seconds"].asFloat());
                                      return Json::Value();
                                  }};

// Two ids, in the order of the buttons.
const JourneyStep kQuickFunctions{"quick_functions", [](const Json::Value&) {
                                      Json::Value ids;
                                      ids.append(store().fastFuncBtn1);
                                      ids.append(store().fastFuncBtn2);
                                      return ids;
                                  }};

}  // namespace
