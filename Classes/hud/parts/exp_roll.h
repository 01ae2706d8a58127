#pragma once

#include "kxtek/base/int_types.h"

/// The experience that a bar shows on its way to a new value: some fifteen steps, and as many again after a new level.
class ExpRoll {
  public:
    ExpRoll() = default;
    /// The maxima differ when a level lies between the two values.
    ExpRoll(s64 from, s64 to, s64 maxBefore, s64 maxAfter);

    /// One frame on. `maxBefore` becomes `maxAfter` when the bar begins anew. False when it has arrived.
    bool step(s64& maxBefore, s64 maxAfter);
    [[nodiscard]] s64 shown() const { return expShown_; }

  private:
    void aimAt(s64 value);

    s64 expShown_ = 0;
    s64 expTarget_ = 0;
    s64 expStep_ = 0;
};

/// From 0 to 100; 0 without a maximum.
[[nodiscard]] float expPercent(s64 value, s64 maximum);
