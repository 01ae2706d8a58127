#include "Classes/net/sender/player.h"

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/world/game_world.h"

namespace sender {
namespace {

GameWorld* world() {
    const GameScene* scene = GameScene::getInstance();
    return scene ? scene->getGameWorld() : nullptr;
}

}  // namespace

u32 ownRoleId() { return MainController::loginData ? MainController::loginData->roleId : 0; }

User* hero() { return world() ? world()->getUser() : nullptr; }

bool heldByMatch(int textId) {
    const UserData* player = MainController::userData;
    if (!player || (!player->wizardMatching && !player->wizardMatched)) return false;
    if (world()) world()->cancelTheMatch(textId);
    return true;
}

}  // namespace sender
