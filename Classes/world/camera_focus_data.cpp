/*
 * Steers the view over a GameMap. doCameraFollow takes the focus unit's position as the goal,
 * closes part of the gap between currentPoint_ and followPoint_, and gives the map that point plus
 * the shake. isDone drives the automatic zoom and the focus time, so a frame needs both calls.
 * setMapScalePoint leaves followPoint_ alone: while autoScale_ is on, the next doCameraFollow
 * heads back there.
 */
#include "Classes/world/camera_focus_data.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Classes/map/game_map.h"
#include "Classes/settings/game_config_parameter.h"
#include "Classes/units/unit.h"
#include "engine/run/director.h"
#include "kxtek/base/random.h"
#include "kxtek/graphics/util_tool.h"

namespace {

constexpr float kZoomTop = 1.1f;
constexpr float kZoomRise = 1.02f;               // a frame
// That is 0.6 a second, so falling from 1.1 to 1 takes about a sixth of a second.
constexpr float kZoomFall = 6 * (kZoomTop - 1);  // a second
constexpr float kFaintestShake = 0.05f;

/// On a map that is smaller than the window its far edge counts.
float keepWindowInside(float middle, float window, float map) {
    // With a window of 800 on a map of 1000, a middle of 700 becomes 600 and one of 100 becomes
    // 400.
    const float half = std::trunc(window) / 2;
    if (middle + half > map) return map - half;
    return std::max(middle, half);
}

}  // namespace

CameraFocusData::CameraFocusData(GameMap* map) : map_(map) {}

CameraFocusData::~CameraFocusData() = default;

void CameraFocusData::doCameraFollow(float) {
    if (!autoScale_) return place();
    if (focusUnit_) setCameraFollow(focusUnit_->getPositionX(), focusUnit_->getPositionY() - kAboveFeet);
    currentPoint_ = map_->getCameraMiddle();
    const KXPoint before = currentPoint_;
    // Whole pixels decide, because a share of the remaining gap alone would never quite close it.
    const bool there = std::trunc(currentPoint_.x) == std::trunc(followPoint_.x) &&
                       std::trunc(currentPoint_.y) == std::trunc(followPoint_.y);
    if (!there || shake_ != KXPoint()) {
        approach();
        place();
    }
    const bool moves = map_->getCameraMiddle() != before;
    // A share from setCameraBackSpeed lasts for one way: the first resting frame after a moving
    // one puts it back to 1.
    if (std::exchange(moves_, moves) && !moves) backSpeed_ = 1;
}

void CameraFocusData::approach() {
    const float share = std::min(backSpeed_, 1.0f);
    currentPoint_ = {std::lerp(currentPoint_.x, followPoint_.x, share),
                     std::lerp(currentPoint_.y, followPoint_.y, share)};
}

void CameraFocusData::place() {
    // The shake is applied before it is weakened, so its first placement has the full size.
    map_->setCamera(currentPoint_ + shake_);
    doEarthQuick();
}

bool CameraFocusData::isDone(float dt) {
    doScale(dt);
    // Tested before the countdown: with 0.1 left and a step of 0.2 this call still returns false,
    // and the next returns true.
    const bool done = focusTime_ <= 0;
    focusTime_ = done ? 0 : focusTime_ - dt;
    return done;
}

void CameraFocusData::setFollowFocuse(Unit* unit, float seconds) {
    focusUnit_ = unit;
    focusTime_ = seconds;
}

void CameraFocusData::setCameraFollow(float x, float y) {
    setNoFocus();
    const engine::Size window = engine::Director::get().getWinSize();
    const float scale = map_->getMapScale();  // a pinch changes how much of the map the window shows
    followPoint_ = {keepWindowInside(x, window.width / scale, map_->getMapWidth()),
                    keepWindowInside(y, window.height / scale, map_->getMapHeight())};
}

void CameraFocusData::setMapScalePoint(float scale, const KXPoint& point) {
    currentPoint_ = point;
    currentScale_ = scale;
    map_->scaleMap(scale, point);
    place();
}

void CameraFocusData::doScale(float dt) {
    if (!autoScale_ || (!needScale_ && currentScale_ == 1)) return;
    if (needScale_) {
        currentScale_ = std::min(currentScale_ * kZoomRise, kZoomTop);
        needScale_ = currentScale_ < kZoomTop;
    } else {
        const float step = dt * kZoomFall;
        // Nears 1 from either side without passing it: with a step of 0.03, 1.05 becomes 1.02 and
        // then exactly 1.
        currentScale_ = std::clamp(1.0f, currentScale_ - step, currentScale_ + step);
    }
    map_->scaleMap(currentScale_, currentPoint_);
}

void CameraFocusData::setEarthQuick(bool, int amplitude) {
    const float angle = UtilTool::degree2Radian(static_cast<float>(getRandomInt(0, 361)));
    const float pixels = amplitude != 0 ? static_cast<float>(amplitude)
                                        : static_cast<float>(GameConfigParameter::getInstance()->getVibrateDis());
    shake_ = {std::cos(angle) * pixels, std::sin(angle) * pixels};
}

void CameraFocusData::doEarthQuick() {
    const bool felt = std::abs(shake_.x) > kFaintestShake || std::abs(shake_.y) > kFaintestShake;
    shake_ = felt ? shake_ * -GameConfigParameter::getInstance()->getVirateDamping() : KXPoint();
}
