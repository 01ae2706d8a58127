#pragma once

#include <set>

#include "Classes/units/unit.h"
#include "engine/run/touch.h"

/// Takes the fingers that the UI leaves, and makes of them taps, drags and pinches for its touch listener. To that one
/// it is the unit that stands for the ground. It lies at the map's origin, so that its own space is the map's.
class TouchMapLayer : public Unit, private engine::StandardTouchDelegate {
  public:
    static TouchMapLayer* initMapTouchUnit();  // in the pool
    /// Null while no map is shown.
    [[nodiscard]] static TouchMapLayer* getInstance() { return instance_; }
    ~TouchMapLayer() override;

    /// A point of the map after a tap; of the screen during a drag and a release.
    [[nodiscard]] const engine::Point& getTouchPoint() const { return touchPoint_; }
    /// Those that lie on it mean nothing any more.
    void forgetFingers();
    /// Marks where the hero is sent, for a moment.
    void setTouchEffect(const engine::Point& mapPoint);

    void onEnter() override;
    void onExit() override;

  private:
    TouchMapLayer() = default;
    void ccTouchesBegan(const engine::Touches& touches) override;
    void ccTouchesMoved(const engine::Touches& touches) override;
    void ccTouchesEnded(const engine::Touches& touches) override;
    void ccTouchesCancelled(const engine::Touches& touches) override;
    void lift(const engine::Touch& touch);
    void tap(const engine::Touch& touch);
    void doScale(int distance);
    void leave();

    inline static TouchMapLayer* instance_ = nullptr;

    engine::Point touchPoint_;
    int pinchDistance_ = 0;  // between the first two fingers; 0 while there is no pinch
    bool touching_ = false;
    std::set<int> fingersDown_;
};
