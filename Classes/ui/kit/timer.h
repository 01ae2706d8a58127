#pragma once

#include <functional>

#include "engine/base/object.h"

/// Calls later, unless it is stopped, started anew or destroyed before. The call may do any of these.
class Timer {
  public:
    Timer();
    ~Timer();
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;

    void after(float seconds, std::function<void()> call);
    void every(float seconds, std::function<void()> call);  // 0: each frame
    void stop();
    [[nodiscard]] bool isRunning() const;

  private:
    class Tick;
    void start(float seconds, std::function<void()> call, bool once);

    engine::Ref<Tick> tick_;
};
