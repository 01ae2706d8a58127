#include "Classes/equip/kx_equip_enhance.h"
#include "Classes/equip/strengthen/kx_equip_strengthen.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/units/hero/user.h"
#include "tests/journeys/program/step.h"

namespace {

void listFingers(engine::Node* node, Json::Value& names) {
    constexpr int kFingerTag = 998;
    if (node->getChildByTag(kFingerTag)) names.append(Widget(node).name());
    for (const auto& child : node->getChildren()) listFingers(child.get(), names);
}

/// The names of the forge's widgets that a finger points at.
const JourneyStep kForgeFingers{"forge_fingers", [](const Json::Value&) {
                                    Json::Value names(Json::arrayValue);
                                    if (auto* const hub = KXEquipEnhance::getInstance()) listFingers(hub, names);
                                    return names;
                                }};

/// As a dialog does that listens for the strengthen tab.
const JourneyStep kForgeDialogAnswer{
    "forge_dialog_answer", [](const Json::Value& args) {
        const auto action = engine::Ref<Action>::adopt(new Action(args["answer"].asString()));
        ActionEvent event{nullptr, action.get()};
        childOfClass<KXEquipStrengthen>(KXEquipEnhance::getInstance())->itemAction(nullptr, &event);
        return Json::Value();
    }};

/// As a script does that leads the player to the forge.
const JourneyStep kLeadToForge{"lead_to_forge", [](const Json::Value&) {
                                   store().mainFuncPanelLongTouch = false;
                                   return Json::Value();
                               }};

const JourneyStep kForgedLife{"forged_life",
                              [](const Json::Value&) { return Json::Value(running::hero()->getMaxHP()); }};

}  // namespace
