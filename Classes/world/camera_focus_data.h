#pragma once

#include "engine/base/object.h"
#include "kxtek/graphics/shapes.h"

class GameMap;
class Unit;

/// Where the world is looked at from: it follows a unit or heads for a point, zooms and shakes. Points are the map
/// pixels in the middle of the screen.
class CameraFocusData {
  public:
    static constexpr float kAboveFeet = 50;  // where it looks at a unit
    static constexpr float kUsualFollowSpeed = 150;

    explicit CameraFocusData(GameMap* map);
    ~CameraFocusData();
    CameraFocusData(const CameraFocusData&) = delete;
    CameraFocusData& operator=(const CameraFocusData&) = delete;

    void doCameraFollow(float dt);
    /// Zooms a step and counts the focus time down. True when none is left.
    bool isDone(float dt);

    /// Not held. The next step takes its place and forgets it.
    void setFocusUnit(Unit* unit) { focusUnit_ = unit; }
    [[nodiscard]] Unit* getFocusUnit() const { return focusUnit_; }
    void setNoFocus() { focusUnit_ = nullptr; }
    /// Heads for a point, as far as the screen stays inside the map.
    void setCameraFollow(float x, float y);
    /// Is there at once.
    void setMapScalePoint(float scale, const KXPoint& point);
    /// Shakes by so many pixels; with 0, by as many as the configuration says.
    void setEarthQuick(bool, int amplitude);

    [[nodiscard]] const KXPoint& getCurrentPoint() const { return currentPoint_; }  // without the shake
    [[nodiscard]] float getCurrentScale() const { return currentScale_; }
    [[nodiscard]] float getPauseTime() const { return pauseTime_; }
    void setPauseTime(float seconds) { pauseTime_ = seconds; }
    /// On: it returns to the hero when a focus ends.
    void setAutoCamera(bool on) { autoCamera_ = on; }
    [[nodiscard]] bool getAutoCamera() const { return autoCamera_; }
    /// Off: it neither follows nor zooms.
    void setAutoScale(bool on) { autoScale_ = on; }
    // Kept for scripts.
    void setFollowSpeed(float speed) { followSpeed_ = speed; }
    /// The share of its way that it covers in a frame, until it arrives. At rest it is for the next way.
    void setCameraBackSpeed(float share) {
        backSpeed_ = share;
        moves_ = false;
    }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] float getFollowSpeed() const { return followSpeed_; }
    void setFocusTime(float seconds) { focusTime_ = seconds; }
    void setFollowFocuse(Unit* unit, float seconds);
    [[nodiscard]] const KXPoint& getFollowPoint() const { return followPoint_; }
    void setFollowPoint(const KXPoint& point) { followPoint_ = point; }
    void setCurrentPoint(const KXPoint& point) { currentPoint_ = point; }
    void setCurrentScale(float scale) { currentScale_ = scale; }
    void setNeedScale(bool on) { needScale_ = on; }  // zooms in a little, and out again

  private:
    void approach();
    void place();
    void doScale(float dt);
    void doEarthQuick();

    engine::Ref<GameMap> map_;  // the world knows it by address, and a script may take any node from its parent
    Unit* focusUnit_ = nullptr;
    KXPoint followPoint_;
    KXPoint currentPoint_;
    KXPoint shake_;
    float currentScale_ = 1;
    float pauseTime_ = 0;
    float focusTime_ = 0;
    float followSpeed_ = kUsualFollowSpeed;
    float backSpeed_ = 1;
    bool moves_ = false;  // it did in the last frame
    bool needScale_ = false;
    bool autoScale_ = true;
    bool autoCamera_ = true;
};
