// The films that scripts play over the world.
#include "Classes/app/game_scene.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/script/show_only_server.h"
#include "Classes/world/game_world.h"

void GameWorld::playCG(const std::string& /*name*/) {
    constexpr int kFilmOfTheWorld = 2;
    addChild(ShowOnlyServer::create(this, kFilmOfTheWorld));
}

void GameWorld::ShowOnlyServerCallBack(ShowOnlyServer* player) {
    ThirdSdkMgr::setSdkaction(this);
    player->safeRemoveFromParent(true);
    actionOK();
}

void GameWorld::actionOK() { excuteFunction("finishCG", -1); }

void GameWorld::setMaskColor(int colour) {
    if (GameScene* const scene = GameScene::getInstance()) scene->setMaskColor(colour);
}
