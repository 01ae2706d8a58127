#pragma once

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "kxtek/base/int_types.h"

/// A wait that runs by the clock, whoever shows it.
class CoolDown {
  public:
    CoolDown() = default;
    explicit CoolDown(double seconds)
        : seconds_(static_cast<float>(seconds)), endsAt_(now() + std::llround(seconds * 1000)) {}

    [[nodiscard]] bool wasStarted() const { return seconds_ > 0; }

    [[nodiscard]] float secondsLeft() const { return static_cast<float>(std::max<s64>(endsAt_ - now(), 0)) / 1000; }
    /// For whom a tick of a second shows them: it comes a little early or late.
    [[nodiscard]] s64 wholeSeconds() const { return std::llround(secondsLeft()); }
    /// From 1 at its start down to 0.
    [[nodiscard]] float shareLeft() const { return seconds_ > 0 ? std::min(secondsLeft() / seconds_, 1.0f) : 0; }

  private:
    static s64 now() { return engine::clock::steadyMilliseconds(); }

    float seconds_ = 0;
    s64 endsAt_ = 0;
};
