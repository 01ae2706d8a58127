#include "Classes/hud/panels/combat_controls.h"

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"

namespace {

struct TargetCycle {
    std::size_t next = 0;  // in the world's units, which may have become fewer
};

}  // namespace

void attackNormally() {
    GameWorld* const world = running::world();
    if (!world) return;
    world->part<TargetCycle>().next = 0;
    world->doOk(/*fromPortrait=*/false);
}

void aimAtNextEnemy(u8 type) {
    GameWorld* const world = running::world();
    if (!world) return;
    const GameWorld::Units& units = world->getAllSprite();
    TargetCycle& cycle = world->part<TargetCycle>();
    for (std::size_t step = 0; step < units.size(); ++step) {
        const std::size_t place = (cycle.next + step) % units.size();
        Unit* const unit = units[place].get();
        if (unit == world->getUser() || !unit->isEnemy() || !EntityId::isType(unit->getUnitId(), type)) continue;
        cycle.next = place + 1;
        world->getUser()->setAim(unit);
        return;
    }
}

bool StoryLock::isOpen() const {
    const GameWorld* const world = running::world();
    return store().isPlotPlayed(plot) || (world && world->isTaskFinish(task));
}
