#pragma once

#include <algorithm>
#include <cmath>

#include "Classes/net/packet_age.h"
#include "engine/base/clock.h"
#include "kxtek/base/int_types.h"

/// A wait that runs by the clock, whoever shows it.
class CoolDown {
  public:
    CoolDown() = default;
    /// One of the game's own, from now on.
    explicit CoolDown(double seconds)
        : seconds_(static_cast<float>(seconds)), endsAt_(now() + std::llround(seconds * 1000)) {}
    /// What the message in hand says: it has run since that came.
    [[nodiscard]] static CoolDown told(double seconds) {
        CoolDown time(seconds);
        time.endsAt_ -= PacketAge::milliseconds();
        return time;
    }

    [[nodiscard]] bool wasStarted() const { return seconds_ > 0; }

    [[nodiscard]] float secondsLeft() const { return static_cast<float>(millisecondsLeft()) / 1000; }
    /// For whom a tick of a second shows them: it comes a little early or late.
    [[nodiscard]] s64 wholeSeconds() const { return (millisecondsLeft() + 500) / 1000; }
    /// With the one that has begun: 0 only when it is over.
    [[nodiscard]] s64 begunSeconds() const { return (millisecondsLeft() + 999) / 1000; }
    /// From 1 at its start down to 0.
    [[nodiscard]] float shareLeft() const { return seconds_ > 0 ? std::min(secondsLeft() / seconds_, 1.0f) : 0; }

  private:
    static s64 now() { return engine::clock::steadyMilliseconds(); }
    [[nodiscard]] s64 millisecondsLeft() const { return std::max<s64>(endsAt_ - now(), 0); }

    float seconds_ = 0;
    s64 endsAt_ = 0;
};
