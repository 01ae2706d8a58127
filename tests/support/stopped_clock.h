#pragma once

#include "engine/base/clock.h"
#include "engine/base/object.h"
#include "engine/run/director.h"

/// The game's clock moves by engine::clock::advance() alone while this lives.
struct StoppedClock {
    StoppedClock() { engine::clock::stopAt(0); }
    ~StoppedClock() { engine::clock::followSystem(); }
    StoppedClock(const StoppedClock&) = delete;
    StoppedClock& operator=(const StoppedClock&) = delete;
};

/// The same, and each frame moves it by its time.
class FrameClock : StoppedClock {
  public:
    FrameClock() { engine::Director::get().scheduler().scheduleUpdate(tick_.get(), /*paused=*/false); }

  private:
    struct Tick : engine::Object {
        void update(float dt) override { engine::clock::advance(dt); }
    };
    engine::Ref<Tick> tick_ = engine::Ref<Tick>::adopt(new Tick);
};
