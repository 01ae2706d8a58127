#pragma once

#include <memory>

#include "engine/base/object.h"

namespace engine {

/// Timers of any object. The scheduler holds no reference: an object that dies loses its timers.
///
/// Interval 0 means every frame. The first call comes after one interval, then at most one call a frame with the
/// true time since the last one. What ran over, at most one interval, counts towards the next call, so a timer of
/// 0.05 s averages 20 calls a second. Timers may be added and dropped from inside any of them; a new one waits for the
/// next frame.
class Scheduler {
  public:
    using Callback = void (Object::*)(float);

    Scheduler();
    ~Scheduler();

    /// Scheduling the same pair again keeps one timer and its elapsed time and takes the new interval.
    template <class T>
    void schedule(Object* target, void (T::*callback)(float), float interval, bool paused) {
        add(target, static_cast<Callback>(callback), interval, paused, false);
    }
    template <class T>
    void scheduleOnce(Object* target, void (T::*callback)(float), float delay, bool paused) {
        add(target, static_cast<Callback>(callback), delay, paused, true);
    }
    template <class T>
    void unschedule(Object* target, void (T::*callback)(float)) {
        remove(target, static_cast<Callback>(callback));
    }

    /// Object::update each frame. A registration of its own: a timer on the same operation runs beside it.
    void scheduleUpdate(Object* target, bool paused);
    void unscheduleUpdate(Object* target);
    void unscheduleAll(Object* target);

    /// All that the target has at this moment. What is scheduled later brings its own `paused`.
    void pauseTarget(Object* target);
    void resumeTarget(Object* target);

    void tick(float dt);                      // the director, once a frame
    [[nodiscard]] std::size_t count() const;  // timers and updates, paused ones too

    void add(Object* target, Callback callback, float interval, bool paused, bool once);
    void remove(Object* target, Callback callback);

  private:
    struct Timer;
    class Timers;
    std::unique_ptr<Timers> timers_;
};

}  // namespace engine
