#include "Classes/units/surroundings.h"

#include "Classes/app/main_controller.h"
#include "Classes/map/kx_a_star.h"
#include "Classes/store/user_data.h"
#include "Classes/world/game_world.h"

namespace surroundings {

GameMap* map() { return world() ? world()->getGameMap() : nullptr; }

AutoFight* autoFight() { return store().getAutoFightkAI(); }

UserData& store() {
    if (MainController::userData) return *MainController::userData;
    static UserData* const blank = new UserData;  // never destroyed: it would outlive the engine
    return *blank;
}

bool isLineFree(const KXPoint& from, const KXPoint& to) {
    const KXAStar* const finder = KXAStar::getInstance();
    return !finder || finder->checkLine(from.x, from.y, to.x, to.y);
}

}  // namespace surroundings
