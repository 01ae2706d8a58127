// The films that scripts play over the world.
#include "Classes/app/game_scene.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/script/show_only_server.h"
#include "Classes/world/game_world.h"

namespace {

constexpr int kFilmTag = 2015;

}  // namespace

/// The platform plays one film at a time: the one before is over.
void GameWorld::playCG(const std::string& /*name*/) {
    constexpr int kFilmOfTheWorld = 2;
    const bool replaces = getChildByTag(kFilmTag) != nullptr;
    removeChildByTag(kFilmTag);
    addChild(ShowOnlyServer::create(this, kFilmOfTheWorld), 0, kFilmTag);
    if (replaces) actionOK();
}

void GameWorld::ShowOnlyServerCallBack(ShowOnlyServer* player) {
    ThirdSdkMgr::setSdkaction(this);
    player->setTag(kNoTag);  // the script may begin the next film before it has gone
    player->safeRemoveFromParent();
    actionOK();
}

void GameWorld::actionOK() { excuteFunction("finishCG", -1); }

void GameWorld::setMaskColor(int colour) {
    if (GameScene* const scene = GameScene::getInstance()) scene->setMaskColor(colour);
}
