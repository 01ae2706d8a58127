/*
 * Builds one stone as an effect unit, gives it its animation, place and scale, and hands it to the
 * world to be shown.
 */
#include "Classes/world/yq_easy_particl_system.h"

#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/game_world.h"

void YQEasyParticlSystem::createStone(GameWorld& world, float x, float y, float scale) {
    KXBlinkSkill* const stone = KXBlinkSkill::initBlinkSKill();
    stone->setShowByPath("v2q/mijin/stonefall/output/stonefall.xml", "stonefall", /*pinned=*/true);
    stone->setPosition(x, y);
    stone->setScale(scale);
    world.addSp(stone, /*listed=*/false, Unit::kUnitLayer);
}
