#include "Classes/equip/kx_equip_enhance.h"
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

}  // namespace
