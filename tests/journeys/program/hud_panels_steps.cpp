#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "engine/host/gamepad.h"
#include "tests/journeys/program/step.h"

namespace {

/// What the host would read from a controller.
const JourneyStep kGamepad{"gamepad", [](const Json::Value& args) {
                               static engine::Gamepad gamepad;
                               gamepad.report({{args["x"].asFloat(), args["y"].asFloat()}, args["buttons"].asUInt()});
                               return Json::Value();
                           }};

// As scripts do.
const JourneyStep kAllowFunctionDrags{"allow_function_drags", [](const Json::Value&) {
                                          store().mainFuncPanelLongTouch = true;
                                          return Json::Value();
                                      }};

const JourneyStep kFlySkillButton{"fly_skill_button", [](const Json::Value& args) {
                                      hudSkills::runAction(args["index"].asInt(), args["seconds"].asFloat());
                                      return Json::Value();
                                  }};

const JourneyStep kQuickFunctions{"quick_functions", [](const Json::Value&) {
                                      Json::Value ids;
                                      ids.append(store().fastFuncBtn1);
                                      ids.append(store().fastFuncBtn2);
                                      return ids;
                                  }};

}  // namespace
