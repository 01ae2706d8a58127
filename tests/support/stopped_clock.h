#pragma once

#include "engine/base/clock.h"

/// The game's clock moves by engine::clock::advance() alone while this lives.
struct StoppedClock {
    StoppedClock() { engine::clock::stopAt(0); }
    ~StoppedClock() { engine::clock::followSystem(); }
    StoppedClock(const StoppedClock&) = delete;
    StoppedClock& operator=(const StoppedClock&) = delete;
};
