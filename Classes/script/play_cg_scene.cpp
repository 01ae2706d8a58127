/*
 * Plays one film as the scene of a game state. The scene registers for the platform's key actions
 * when it is made, takes the touches and starts the film when it enters, and moves on when the end
 * is reported.
 */
#include "Classes/script/play_cg_scene.h"

#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/device/third_sdk_mgr.h"
#include "engine/base/log.h"
#include "engine/run/director.h"
#include "kxtek/files/file_control.h"

namespace {

constexpr char kStartedBefore[] = "firstplay.dat";

const SceneOfState kOpening(GAMESTATE_CG, [] {
    PlayCGScene* const scene = PlayCGScene::scene();
    scene->PlayCGWithFile("cg");
    scene->setFlagCanSkip(!PlayCGScene::isTheFirstTimes(/*create=*/true));
    return scene;
});

}  // namespace

PlayCGScene* PlayCGScene::scene() { return engine::autoreleased(new PlayCGScene); }

PlayCGScene::PlayCGScene() { ThirdSdkMgr::setSdkaction(this); }

PlayCGScene::~PlayCGScene() {
    engine::TouchDispatcher& touches = engine::Director::get().touches();
    // Another listener may have taken over since; that one must stay.
    if (touches.getTouchEventListener() == this) touches.setTouchEventListener(nullptr);
    engine::logInfo("release PlayCGScene");
}

bool PlayCGScene::isTheFirstTimes(bool create) {
    const UserLocationScope location(kWritableLocation);
    if (FileControl::isFileOrDirExist(kStartedBefore, FileControl::kWritable)) return false;
    // The marker is written after the test, so the start that creates it still counts as the
    // first.
    if (create) FileControl::saveDataToFile(kStartedBefore, "1", 1, /*createParents=*/false);
    return true;
}

engine::Rect PlayCGScene::filmPlace() {
    const engine::Director& director = engine::Director::get();
    const engine::Size& window = director.getWinSizeInPixels();
    const engine::Point scale = director.getViewScale();
    // A window 1920 pixels wide at a view scale of 2 gives 960.
    return {0, 0, window.width / scale.x, window.height / scale.y};
}

void PlayCGScene::onEnter() {
    Scene::onEnter();
    engine::Director::get().touches().setTouchEventListener(this);
    // If the film doesn't start, the scene still has to end. The scheduler does that, so the scene
    // isn't changed from inside its own onEnter.
    if (!file_.empty() && !ThirdSdkMgr::sdkplaycg(file_, filmPlace(), true, false))
        scheduleOnce(&PlayCGScene::endWithoutFilm, 0);
}

void PlayCGScene::actionOK() {
    if (ThirdSdkMgr::s2gab_keyAction == this) ThirdSdkMgr::setSdkaction(nullptr);
    MainController::getInstance()->changeScene(GAMESTATE_UPDATE);
}
