#include "engine/base/clock.h"

#include <atomic>
#include <chrono>
#include <cmath>

namespace engine::clock {
namespace {

constexpr std::int64_t kSteadyStart = 1'000'000;  // milliseconds; 0 means "never" to many

std::atomic<bool> stopped = false;
std::atomic<std::int64_t> wallStart = 0;  // milliseconds
std::atomic<std::int64_t> nanosecondsPassed = 0;

std::int64_t passed() { return nanosecondsPassed / 1'000'000; }

template <class Clock>
std::int64_t millisecondsOf() {
    return std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now().time_since_epoch()).count();
}

}  // namespace

std::int64_t steadyMilliseconds() {
    return stopped ? kSteadyStart + passed() : millisecondsOf<std::chrono::steady_clock>();
}

std::int64_t wallMilliseconds() { return stopped ? wallStart + passed() : millisecondsOf<std::chrono::system_clock>(); }

void stopAt(std::int64_t wallSeconds) {
    wallStart = wallSeconds * 1000;
    nanosecondsPassed = 0;
    stopped = true;
}

void advance(double seconds) { nanosecondsPassed += std::llround(seconds * 1e9); }

void followSystem() { stopped = false; }

}  // namespace engine::clock
