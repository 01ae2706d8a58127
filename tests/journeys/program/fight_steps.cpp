/*
 * One step that answers with what the hero is doing and which numbers the map shows. The facts
 * about the hero are read from its cast, gathering and transformation, while the numbers are found
 * by walking the map's whole node tree. Nothing is changed by asking.
 */
#include <stdexcept>

#include "Classes/map/game_map.h"
#include "Classes/store/user_data.h"
#include "Classes/units/effects/num_effect_show.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/surroundings.h"
#include "engine/nodes/digit_label.h"
#include "tests/journeys/program/step.h"

namespace {

// inNumber says whether the parent is a NumEffectShow. Only digit labels directly below one count;
// those elsewhere on the map are passed over, but their children are still searched.
void collectNumbers(const engine::Node& node, bool inNumber, Json::Value& numbers) {
    if (const auto* const digits = inNumber ? dynamic_cast<const engine::DigitLabel*>(&node) : nullptr)
        numbers.append(std::stoi(digits->getString()));
    node.eachChild([&](const engine::Node* child) {
        collectNumbers(*child, dynamic_cast<const NumEffectShow*>(&node) != nullptr, numbers);
    });
}

const JourneyStep kFighter{"fighter", [](const Json::Value&) {
                               const User* const hero = running::hero();
                               if (!hero) throw std::runtime_error("no map is shown");
                               Json::Value facts;
                               facts["charges"] = hero->cast().phase == Cast::kCharging;
                               facts["channels"] = hero->cast().phase == Cast::kChannelling;
                               facts["strikes"] = hero->isFireAction();
                               facts["gathers"] = hero->gather.left > 0;
                               facts["transformed"] = hero->isTransformed();
                               facts["hunts"] = store().isAutoFighting();
                               facts["buff_icons"] = Json::UInt64{hero->getNameNode()->getChildrenCount()};
                               // Set beforehand, so that a map without numbers answers with an
                               // empty list and not with null.
                               facts["numbers"] = Json::arrayValue;
                               // The map itself has no number as its parent, hence false.
                               collectNumbers(*surroundings::map(), false, facts["numbers"]);
                               return facts;
                           }};

}  // namespace
