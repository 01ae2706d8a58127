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

Unit* nearestEnemyBut(const std::vector<u64>& past, u8 type, const GameWorld& world) {
    for (const auto& unit : world.getAllSprite()) {
        if (unit == world.getUser() || !unit->isEnemy() || !EntityId::isType(unit->getUnitId(), type)) continue;
        if (std::ranges::find(past, unit->getUnitId()) == past.end()) return unit.get();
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
    std::vector<u64>& past = world->part<TargetCycle>().past;
    Unit* next = nearestEnemyBut(past, type, *world);
    if (!next) {
        past.clear();  // round again, and not to the same one at once
        if (const Unit* const last = world->getUser()->getAim()) past.push_back(last->getUnitId());
        next = nearestEnemyBut(past, type, *world);
    }
    if (!next) return;
    past.push_back(next->getUnitId());
    world->getUser()->setAim(next);
}

bool StoryLock::isOpen() const {
    const GameWorld* const world = running::world();
    return store().isPlotPlayed(plot) || (world && world->isTaskFinish(task));
}
