#pragma once

#include <cstdint>

/// The one clock of the game, for any thread. It is the system's until a scripted run or a test stops it; from then on
/// it moves with the frames. Only the time limits of sockets and transfers go by the system's clock itself.
namespace engine::clock {

/// Since some moment in the past. It never goes back, and counts the time that the device sleeps.
[[nodiscard]] std::int64_t steadyMilliseconds();
// Since the epoch, in place of time() and gettimeofday().
[[nodiscard]] std::int64_t wallMilliseconds();
[[nodiscard]] inline std::int64_t wallSeconds() { return wallMilliseconds() / 1000; }

/// Stands still at this time of the calendar, in seconds since the epoch, and moves by advance() alone.
void stopAt(std::int64_t wallSeconds);
void advance(double seconds);  // no effect on the system's clock
void followSystem();

}  // namespace engine::clock
