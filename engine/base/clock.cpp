/*
 * Answers from the system's clocks or, once stopped, from a fixed start plus the time added by
 * advance(). The shared state is atomic, so any thread may ask.
 */
#include "engine/base/clock.h"

#include <atomic>
#include <cmath>
#include <ctime>

namespace engine::clock {
namespace {

constexpr std::int64_t kSteadyStart = 1'000'000;  // milliseconds; 0 means "never" to many

std::atomic<bool> stopped = false;
std::atomic<std::int64_t> wallStart = 0;  // milliseconds
std::atomic<std::int64_t> nanosecondsPassed = 0;

std::int64_t passed() { return nanosecondsPassed / 1'000'000; }

std::int64_t millisecondsOf(clockid_t systemClock) {
    timespec now{};
    clock_gettime(systemClock, &now);
    return std::int64_t{now.tv_sec} * 1000 + now.tv_nsec / 1'000'000;
}

}  // namespace

std::int64_t steadyMilliseconds() { return stopped ? kSteadyStart + passed() : millisecondsOf(CLOCK_BOOTTIME); }

std::int64_t wallMilliseconds() { return stopped ? wallStart + passed() : millisecondsOf(CLOCK_REALTIME); }

void stopAt(std::int64_t wallSeconds) {
    wallStart = wallSeconds * 1000;
    nanosecondsPassed = 0;
    // Set last, so that a thread that sees the clock stopped finds the new start in place.
    stopped = true;
}

// Nanoseconds keep short frames exact: sixty of 1/60 s make 1000 ms, where whole milliseconds
// would make 1020.
void advance(double seconds) { nanosecondsPassed += std::llround(seconds * 1e9); }

void followSystem() { stopped = false; }

}  // namespace engine::clock
