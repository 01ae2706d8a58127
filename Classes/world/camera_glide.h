#pragma once

#include <functional>

#include "kxtek/graphics/shapes.h"

class CameraFocusData;

/// The camera in the hands of a script: it moves, zooms and waits, each at an even pace, and tells when each is over.
/// A new one replaces its kind without a word, and one that has nowhere to go never begins. Times are seconds.
class CameraGlide {
  public:
    /// Hears "mapMoveFinish", "mapScaleFinish" and "mapPauseFinish", and may start the next one.
    using Listener = std::function<void(const char* event)>;

    /// The camera outlives it.
    CameraGlide(CameraFocusData& camera, Listener listener) : camera_(camera), listener_(std::move(listener)) {}

    void setMapMove(const KXPoint& target, float time);  // in no time it is there at once, and tells nobody
    void setMapScale(float target, float time);          // refused in no time
    void setPauseTime(float time) { pauseLeft_ = time; }
    /// On: the camera follows the hero again.
    void setFocusBack(bool on);

    // True when there is none, or it has just ended.
    bool handleMapMove(float dt);
    bool handleMapScale(float dt);
    bool handlePauseTime(float dt);
    void advance(float dt);  // all three

  private:
    /// Counts time, not distance: a step that is lost in rounding can't keep it from its end.
    template <class Value>
    struct Way {
        Value step(float dt);

        Value from{};
        Value to{};
        float total = 0;
        float left = 0;
        bool runs = false;
    };
    bool tellIf(bool over, const char* event) const;

    CameraFocusData& camera_;
    Listener listener_;
    Way<KXPoint> move_;
    Way<float> zoom_;
    float pauseLeft_ = 0;
};
