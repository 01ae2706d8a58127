#include "Classes/world/yq_easy_particl_system.h"

#include "Classes/units/things/map_unit.h"
#include "Classes/world/game_world.h"

void YQEasyParticlSystem::createStone(GameWorld& world, float x, float y, float scale) {
    MapUnit* const stone = MapUnit::initMapUnit("v2q/mijin/stonefall/output/stonefall.xml", "stonefall");
    stone->setPosition(x, y);
    stone->setPlayType(MapUnit::kHideAtEnd);
    stone->setScale(scale);
    world.addSp(stone, /*listed=*/false, Unit::kUnitLayer);
}
