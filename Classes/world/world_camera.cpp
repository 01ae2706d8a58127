// The world's side of its camera: following the hero, the pinch, and the approach with which a map begins.
#include <algorithm>

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/map/game_map.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

constexpr float kLargestMapScale = 1.2f;
constexpr float kApproachStep = 0.008f;  // a frame

// The larger ratio covers both directions. A screen of 1000 by 600 and a map of 2000 by 800 give
// 0.5 and 0.75; at 0.5 the map would be only 400 high. A map without a size gives 1.
float scaleThatFillsTheScreen(const GameMap& map) {
    if (map.getMapWidth() <= 0 || map.getMapHeight() <= 0) return 1;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    return std::max(screen.width / map.getMapWidth(), screen.height / map.getMapHeight());
}

KXPoint lookAt(const User& hero) { return {hero.getPositionX(), hero.getPositionY() - CameraFocusData::kAboveFeet}; }

void showUiLayer(bool show) {
    const GameScene* const scene = GameScene::getInstance();
    if (scene && scene->getGameMenu()) scene->getGameMenu()->setVisible(show);
}

}  // namespace

void GameWorld::doCameraFollow(float dt) {
    if (!camera_ || !autoCamera_) return;
    // A pause uses up the whole frame, even the one in which it ends.
    if (camera_->getPauseTime() > 0) return camera_->setPauseTime(std::max(camera_->getPauseTime() - dt, 0.0f));
    camera_->doCameraFollow(dt);
    // The focus returns to the hero only when an automatic move to something else is done.
    if (!camera_->isDone(dt) || !camera_->getAutoCamera() || camera_->getFocusUnit() == user_) return;
    camera_->setFocusUnit(user_);
    camera_->setFollowSpeed(CameraFocusData::kUsualFollowSpeed);
}

void GameWorld::doMapScale(float delta) {
    const float wanted = map_->getMapScale() + delta;
    const float scale = wanted > kLargestMapScale ? kLargestMapScale : std::max(wanted, scaleThatFillsTheScreen(*map_));
    map_->scaleMapWithOutBg(scale, user_->getPosition());
    excuteFunction("scaleMap", scale);
}

// The start of the approach. The change of map is finished only by the scheduled step, so that
// step must run even when the scale is already 1.
void GameWorld::initMapScale(float scale) {
    map_->scaleMapWithOutBg(std::max(scale, scaleThatFillsTheScreen(*map_)), lookAt(*user_));
    schedule(&GameWorld::handleScheduleMapScale);
}

void GameWorld::handleScheduleMapScale(float) {
    const float scale = map_->getMapScale();
    showUiLayer(scale >= 1);
    // Capped at exactly 1, so 0.996 doesn't become 1.004. The call after that shows the HUD and
    // ends the approach; from 0.6 it takes about 50 steps.
    if (scale < 1) return map_->scaleMapWithOutBg(std::min(scale + kApproachStep, 1.0f), lookAt(*user_));
    unschedule(&GameWorld::handleScheduleMapScale);
    MainController::getInstance()->finishChange();
    errands::entered(*this);
}
