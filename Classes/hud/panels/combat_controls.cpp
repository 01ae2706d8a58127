/*
 * Carries out the normal attack and the change of target, and tells whether the story has opened a
 * button. The first two share a list of ids kept with the world: each change of target adds the
 * current aim to it, and a normal attack empties it. Without a world both do nothing.
 */
#include "Classes/hud/panels/combat_controls.h"

#include <algorithm>
#include <vector>

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"

namespace {

/// Those that the player has gone through. They are known by their ids: the world's list changes with every step.
struct TargetCycle {
    std::vector<u64> past;
};

/// Bosses count among the monsters.
bool isOfType(u64 id, u8 type) {
    return EntityId::isType(id, type) || (type == EntityId::kMonster && EntityId::isType(id, EntityId::kBoss));
}

// Returns the first match, so "nearest" rests on the order of getAllSprite.
Unit* nearestEnemyBut(const std::vector<u64>& past, u8 type, const GameWorld& world) {
    const User& hero = *world.getUser();
    for (const auto& unit : world.getAllSprite()) {
        const u64 id = unit->getUnitId();
        // Relies on the order of the Fight values: those below ItIsProtected are passed over, that
        // one and higher ones count.
        if (unit == &hero || !isOfType(id, type) || hero.fightWith(*unit) < User::Fight::ItIsProtected) continue;
        if (std::ranges::find(past, id) == past.end()) return unit.get();
    }
    return nullptr;
}

}  // namespace

void attackNormally() {
    GameWorld* const world = running::world();
    if (!world) return;
    world->part<TargetCycle>().past.clear();
    world->doOk(/*fromPortrait=*/false);
}

void aimAtNextEnemy(u8 type) {
    GameWorld* const world = running::world();
    if (!world) return;
    User& hero = *world->getUser();
    std::vector<u64>& past = world->part<TargetCycle>().past;
    const auto findNext = [&] {
        if (hero.getAim()) past.push_back(hero.getAim()->getUnitId());
        return nearestEnemyBut(past, type, *world);
    };
    Unit* next = findNext();
    if (!next) {  // round again
        // The second search notes the current aim again, so it isn't chosen twice in a row. With
        // enemies A and B and the aim on B, the list {A, B} becomes {B}, and A is next.
        past.clear();
        next = findNext();
    }
    if (next) hero.setAim(next);
}

bool StoryLock::isOpen() const {
    const GameWorld* const world = running::world();
    // Either is enough. The plot can answer even without a world, the task can't.
    return store().isPlotPlayed(plot) || (world && world->isTaskFinish(task));
}
