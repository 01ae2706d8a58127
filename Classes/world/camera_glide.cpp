/*
 * Plays scripted camera moves, zooms and pauses by interpolating over time and passing each result
 * to CameraFocusData. The setters fill a Way or the pause time, advance steps all three, and the
 * listener hears of an end in the same step. A move and a zoom can run together, since each passes
 * on the camera's current value for what the other controls.
 */
#include "Classes/world/camera_glide.h"

#include "Classes/world/camera_focus_data.h"
#include "engine/base/log.h"

template <class Value>
Value CameraGlide::Way<Value>::step(float dt) {
    left -= dt;
    runs = left > 0 && total > 0;
    // From 0 to 100 in 2 seconds, with 0.5 left, gives 100 - 100 * 0.25 = 75. The last step
    // returns the target itself, free of rounding.
    return runs ? to + (from - to) * (left / total) : to;
}

void CameraGlide::setMapMove(const KXPoint& target, float time) {
    const KXPoint here = camera_.getCurrentPoint();
    move_ = {here, target, time, time, time != 0 && here != target};
    if (time == 0) camera_.setMapScalePoint(camera_.getCurrentScale(), target);
}

void CameraGlide::setMapScale(float target, float time) {
    if (time == 0) return engine::logInfo("nil t -- YQEventManager::setMapScale");
    const float now = camera_.getCurrentScale();
    zoom_ = {now, target, time, time, now != target};
}

void CameraGlide::setFocusBack(bool on) {
    camera_.setAutoCamera(on);
    camera_.setAutoScale(on);
}

bool CameraGlide::handleMapMove(float dt) {
    if (!move_.runs) return true;
    camera_.setMapScalePoint(camera_.getCurrentScale(), move_.step(dt));
    // The way is already marked as over when the listener is called, so a move started from there
    // is not overwritten.
    return tellIf(!move_.runs, "mapMoveFinish");
}

bool CameraGlide::handleMapScale(float dt) {
    if (!zoom_.runs) return true;
    camera_.setMapScalePoint(zoom_.step(dt), camera_.getCurrentPoint());
    return tellIf(!zoom_.runs, "mapScaleFinish");
}

bool CameraGlide::handlePauseTime(float dt) {
    if (!(pauseLeft_ > 0)) return true;
    pauseLeft_ -= dt;
    return tellIf(pauseLeft_ <= 0, "mapPauseFinish");
}

void CameraGlide::advance(float dt) {
    handleMapMove(dt);
    handleMapScale(dt);
    handlePauseTime(dt);
}

bool CameraGlide::tellIf(bool over, const char* event) const {
    if (over) listener_(event);
    return over;
}
