#pragma once

#include "engine/base/clock.h"
#include "kxtek/base/int_types.h"

/// Keeps a second request to gather from going out before the first has its answer, for three seconds at most. Who
/// gathers by himself waits as long after a refusal.
class GetItemLock {
  public:
    [[nodiscard]] static bool isHeld() { return engine::clock::steadyMilliseconds() < until_; }
    static void take() { until_ = engine::clock::steadyMilliseconds() + kMilliseconds; }
    static void release() { until_ = refusedUntil_ = 0; }

    [[nodiscard]] static bool wasRefused() { return engine::clock::steadyMilliseconds() < refusedUntil_; }
    static void refuse() { refusedUntil_ = engine::clock::steadyMilliseconds() + kMilliseconds; }

  private:
    static constexpr s64 kMilliseconds = 3000;
    inline static s64 until_ = 0;
    inline static s64 refusedUntil_ = 0;
};
