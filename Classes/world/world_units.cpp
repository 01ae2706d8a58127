// How units come onto the map, leave it, and are found.
#include <limits>

#include "Classes/device/game_sound_system.h"
#include "Classes/map/game_map.h"
#include "Classes/map/kx_map_world.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/user_data.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/actors/robot.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/game_world.h"
#include "Classes/world/unit_roster.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/yq_event_manager.h"

namespace {

// Npcs and monsters match even while hidden, because their tests come before the visibility check.
// Materials and robots match only while visible; other kinds never match.
bool isOfTemplate(const Unit& unit, u32 id) {
    if (const auto* const npc = dynamic_cast<const Npc*>(&unit)) return npc->templateId == id;
    if (const auto* const monster = dynamic_cast<const Monster*>(&unit)) return monster->getModeId() == id;
    if (!unit.isVisible()) return false;
    if (const auto* const material = dynamic_cast<const InteractMetiral*>(&unit)) return material->getModeId() == id;
    const auto* const robot = dynamic_cast<const Robot*>(&unit);
    return robot && robot->getRoleId() == id;
}

/// Of the units after the hero; the first among equals. `measure` gets each of them with its distance from him, and
/// answers how far it counts, or kPassedOver.
constexpr float kPassedOver = std::numeric_limits<float>::infinity();
// Relies on the hero standing first in the list: units[0] is the place to measure from, and the
// search starts at 1. If he is alone, the answer is null.
template <class Measure>
Unit* nearestToHero(const GameWorld::Units& units, Measure measure) {
    Unit* nearest = nullptr;
    float least = kPassedOver;
    for (std::size_t i = 1; i < units.size(); ++i) {
        const float distance =
            measure(*units[i], worldTools::distance(units[0]->getPosition(), units[i]->getPosition()));
        // As the least distance starts at kPassedOver, a unit that is passed over fails here
        // without a test of its own. Distances 40, 25 and 25 give the second unit.
        if (distance >= least) continue;
        least = distance;
        nearest = units[i].get();
    }
    return nearest;
}

YQEventManager* dungeonEvents() { return worldTools::isDungeonMap() ? YQEventManager::getEventManager() : nullptr; }

}  // namespace

const GameWorld::Units& GameWorld::getAllSprite() const { return roster_->units(); }

// A unit that isn't listed stays out of the roster, so the lookups below don't find it.
void GameWorld::addSp(Unit* unit, bool, bool listed, int layer) {
    if (!unit) return;
    if (listed) {
        roster_->addToAllSprite(unit);
        GameSoundSystem::getInstance()->addSoundUnit(unit->getUnitId(), unit);
    }
    map_->addSprite(unit, layer);
    map_->setSpiritPosition(unit, unit->getPosition());
}

void GameWorld::removeSp(Unit* unit) {
    if (!unit || unit == user_) return;
    // Units remove themselves: this one lives until the frame ends.
    unit->retain();
    unit->autorelease();
    // Everybody drops the unit before the map does, so that nobody keeps a pointer to it
    // afterwards.
    forgetUnit(unit);
    map_->getMap()->removeWorldChild(unit);
}

/// The one step that tells everybody who may know a unit that it is gone.
void GameWorld::forgetUnit(Unit* unit) {
    // Has to run before the roster lets go of the unit below, or has() would be false and the
    // sound system would keep its entry.
    if (roster_->has(unit)) GameSoundSystem::getInstance()->removeSoundUnit(unit->getUnitId());
    unit->removeAllAimYou();
    if (user_) user_->forgetUnit(unit);
    if (camera_ && camera_->getFocusUnit() == unit) camera_->setNoFocus();
    if (store().joystickAttackTarget == unit) store().joystickAttackTarget = nullptr;
    YQEventManager::getEventManager()->forgetUnit(unit);
    roster_->remove(unit);
}

// Ends because forgetUnit takes the unit out of the roster each round. The hero is forgotten too,
// and nothing is taken off the map here.
void GameWorld::forgetAllUnits() {
    while (!getAllSprite().empty()) forgetUnit(getAllSprite().back().get());
}

void GameWorld::spRemove(u64 unitId) {
    Unit* const unit = getSpFromId(unitId);
    if (!unit || unit == user_) return;
    // Only dungeons have exceptions. Their boss is struck from the event's monsters but stays on
    // the map and in the roster; a material is withdrawn from the event manager before it is
    // removed.
    if (YQEventManager* const events = dungeonEvents()) {
        auto* const monster = dynamic_cast<Monster*>(unit);
        if (monster && unitId == events->bossUnitId) return events->removeMonster(monster);
        if (dynamic_cast<InteractMetiral*>(unit)) events->setMetiral(nullptr);
    }
    removeSp(unit);
}

// Fractions are cut toward zero: 120.9 becomes 120 and -3.7 becomes -3. The camera follows the
// hero alone, from the same cut place.
void GameWorld::setPosition(Unit* unit, const KXPoint& place) {
    const KXPoint whole{std::trunc(place.x), std::trunc(place.y)};
    map_->setSpiritPosition(unit, whole);
    if (unit == user_) map_->setCamera(whole - KXPoint{0, CameraFocusData::kAboveFeet});
}

void GameWorld::sortAllsprite(float) { roster_->sortOnce(); }

Unit* GameWorld::getSpFromId(u64 unitId) { return roster_->byUnitId(unitId); }

Player* GameWorld::getPlayerFromUnitId(u64 unitId) {
    const bool playerLike = EntityId::isPlayer(unitId) || EntityId::isType(unitId, EntityId::kRobot);
    return playerLike ? dynamic_cast<Player*>(getSpFromId(unitId)) : nullptr;
}

Player* GameWorld::getPlayerFromRoleId(u32 roleId) const { return roster_->byRoleId(roleId); }

Unit* GameWorld::getSpFromTemId(u32 templateId) const {
    return nearestToHero(getAllSprite(), [templateId](const Unit& unit, float distance) {
        return isOfTemplate(unit, templateId) ? distance : kPassedOver;
    });
}

// Unlike getSpFromTemId this checks the first unit too. The result keeps the roster's order and
// doesn't hold the units.
std::vector<Unit*> GameWorld::getAllSpFromTemId(u32 templateId) const {
    std::vector<Unit*> found;
    for (const auto& unit : getAllSprite())
        if (isOfTemplate(*unit, templateId)) found.push_back(unit.get());
    return found;
}

Unit* GameWorld::getSpNearNpc() const {
    return nearestToHero(getAllSprite(), [](const Unit& unit, float distance) {
        return dynamic_cast<const Npc*>(&unit) ? distance : kPassedOver;
    });
}

Unit* GameWorld::getTargetToNearNPC(u32 maxDistance) const {
    return nearestToHero(getAllSprite(), [maxDistance](const Unit& unit, float distance) {
        const u8 type = EntityId::getType(unit.getUnitId());
        const bool wanted = unit.isVisible() && (type == EntityId::kNpc || type == EntityId::kMaterial);
        // The distance is cut to whole pixels first. With a limit of 100 a unit at 100.9 counts
        // and one at 101 doesn't; units at 57.2 and 57.9 are equally near, so the first in the
        // roster wins.
        return wanted && static_cast<u32>(distance) <= maxDistance ? std::trunc(distance) : kPassedOver;
    });
}
