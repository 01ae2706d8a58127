/*
 * Asks the running world, the store and the path finder afresh at each call; no world gives a null
 * map, and no finder counts a line as free.
 */
#include "Classes/units/surroundings.h"

#include "Classes/map/kx_a_star.h"
#include "Classes/store/user_data.h"
#include "Classes/world/game_world.h"

namespace surroundings {

GameMap* map() { return running::world() ? running::world()->getGameMap() : nullptr; }

AutoFight* autoFight() { return store().getAutoFightkAI(); }

bool isLineFree(const KXPoint& from, const KXPoint& to) {
    const KXAStar* const finder = KXAStar::getInstance();
    return !finder || finder->checkLine(from.x, from.y, to.x, to.y);
}

}  // namespace surroundings
