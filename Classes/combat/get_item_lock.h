#pragma once

#include "engine/base/clock.h"
#include "kxtek/base/int_types.h"

/// Keeps a second request to gather from going out before the first has its answer, for three seconds at most.
class GetItemLock {
  public:
    [[nodiscard]] static bool isHeld() { return engine::clock::steadyMilliseconds() < until_; }
    static void take() { until_ = engine::clock::steadyMilliseconds() + kMilliseconds; }
    static void release() { until_ = 0; }

  private:
    static constexpr s64 kMilliseconds = 3000;
    inline static s64 until_ = 0;
};
