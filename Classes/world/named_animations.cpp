/*
 * Lets a script own units on the map by name. A unit gets its entry here before it goes to the
 * world, and both ways of removal drop the entry before they take the unit off the map.
 */
#include "Classes/world/named_animations.h"

#include "Classes/units/things/map_unit.h"
#include "Classes/world/game_world.h"

NamedAnimations::NamedAnimations(GameWorld& world) : world_(world) {}

NamedAnimations::~NamedAnimations() = default;

MapUnit* NamedAnimations::addYQAnimation(const std::string& name, const std::string& path, const std::string& animation,
                                         int layer) {
    if (units_.contains(name)) return nullptr;
    MapUnit* const unit = MapUnit::initMapUnit(path, animation);
    units_.emplace(name, unit);
    world_.addSp(unit, /*listed=*/false, layer);
    return unit;
}

MapUnit* NamedAnimations::getYQAnimation(const std::string& name) const {
    const auto found = units_.find(name);
    return found == units_.end() ? nullptr : found->second.get();
}

void NamedAnimations::removeYQAnimation(const std::string& name) {
    // The entry leaves the map but keeps its unit until this function ends, so both calls below
    // still have something to work on.
    const auto entry = units_.extract(name);
    if (!entry) return;
    entry.mapped()->setVisible(false);
    entry.mapped()->safeRemoveFromParent();
}

void NamedAnimations::clear() {
    // The exchange empties the member first and the loop runs over the old contents, so whatever a
    // removal sets off finds no names here.
    for (const auto& entry : std::exchange(units_, {})) entry.second->removeFromParent();
}
