/*
 * Finds the running game's store, role, map and hero through the controller and the scene, and
 * gives a blank store, 0 or null when there is none.
 */
#include "Classes/store/running.h"

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/world/game_world.h"

UserData& store() {
    // Asked anew at each call, so a reference kept from before the launch still leads to the blank
    // store.
    if (MainController::userData) return *MainController::userData;
    static UserData* const blank = new UserData;  // never destroyed: it would outlive the engine
    return *blank;
}

u32 ownRoleId() { return MainController::loginData ? MainController::loginData->roleId : 0; }

namespace running {

GameWorld* world() {
    const GameScene* const scene = GameScene::getInstance();
    return scene ? scene->getGameWorld() : nullptr;
}

User* hero() { return world() ? world()->getUser() : nullptr; }

}  // namespace running
