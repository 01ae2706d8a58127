/*
 * Computes, frame by frame, the experience a bar shows on its way to a new value. With a level
 * between, step() first fills the bar to the old maximum, then starts again from 0 towards the
 * target.
 */
#include "Classes/hud/parts/exp_roll.h"

#include <algorithm>

ExpRoll::ExpRoll(s64 from, s64 to, s64 maxBefore, s64 maxAfter) : expShown_(std::max<s64>(from, 0)), expTarget_(to) {
    aimAt(maxBefore == maxAfter ? to : maxBefore);
}

void ExpRoll::aimAt(s64 value) {
    constexpr s64 kSteps = 15;
    constexpr s64 kLeastStep = 5;
    // A way of 300 gives steps of 20; one of 30 would give 2 and is raised to 5.
    expStep_ = std::max((std::max(value, expShown_) - expShown_) / kSteps, kLeastStep);
}

bool ExpRoll::step(s64& maxBefore, s64 maxAfter) {
    const bool levelAhead = maxBefore != maxAfter;
    const s64 end = levelAhead ? maxBefore : expTarget_;
    // Reached one frame after the bar was full, so the full bar is seen before it empties.
    if (levelAhead && expShown_ >= end) {
        maxBefore = maxAfter;
        expShown_ = 0;
        aimAt(expTarget_);
        return true;
    }
    // The last step is cut to land exactly on the end, and a target below the shown value is taken
    // at once.
    expShown_ = end <= expShown_ || end - expShown_ <= expStep_ ? end : expShown_ + expStep_;
    return levelAhead || expShown_ != end;
}

float expPercent(s64 value, s64 maximum) {
    return maximum > 0 ? std::clamp(static_cast<float>(value) * 100 / static_cast<float>(maximum), 0.0f, 100.0f) : 0;
}
