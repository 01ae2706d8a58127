#include "Classes/hud/parts/exp_roll.h"

#include <algorithm>

ExpRoll::ExpRoll(s64 from, s64 to, s64 maxBefore, s64 maxAfter) : shown_(std::max<s64>(from, 0)), target_(to) {
    aimAt(maxBefore == maxAfter ? to : maxBefore);
}

void ExpRoll::aimAt(s64 value) {
    constexpr s64 kSteps = 15;
    constexpr s64 kLeastStep = 5;
    step_ = std::max((std::max(value, shown_) - shown_) / kSteps, kLeastStep);
}

bool ExpRoll::step(s64& maxBefore, s64 maxAfter) {
    const bool levelAhead = maxBefore != maxAfter;
    const s64 end = levelAhead ? maxBefore : target_;
    if (levelAhead && shown_ >= end) {
        maxBefore = maxAfter;
        shown_ = 0;
        aimAt(target_);
        return true;
    }
    shown_ = end <= shown_ || end - shown_ <= step_ ? end : shown_ + step_;
    return levelAhead || shown_ != end;
}

float expPercent(s64 value, s64 maximum) {
    return maximum > 0 ? std::clamp(static_cast<float>(value) * 100 / static_cast<float>(maximum), 0.0f, 100.0f) : 0;
}
