/*
 * Checks how the experience bar rolls from one value to another, also across a level, and that it
 * ends exactly on its target.
 */
#include "Classes/hud/parts/exp_roll.h"

#include <gtest/gtest.h>

TEST(ExpRollTest, ArrivesExactlyAfterItsSteps) {
    const struct {
        s64 from, to, maxBefore, maxAfter;
        int frames;
    } kCases[] = {
        {100, 1600, 2000, 2000, 15},
        {100, 110, 2000, 2000, 2},
        {100, 108, 2000, 2000, 2},
        {100, 50, 2000, 2000, 1},
        {850, 150, 1000, 3000, 15 + 1 + 15},
        {995, 60'000'000'000, 1000, 90'000'000'000, 1 + 1 + 15},  // no crawl with the old level's step
        {0, INT64_MAX, INT64_MAX, INT64_MAX, 16},
    };
    // Copied because step changes maxBefore. For 850 to 150 it takes 15 frames to fill the old
    // level, one to change over and 15 in the new.
    for (auto c : kCases) {
        ExpRoll roll(c.from, c.to, c.maxBefore, c.maxAfter);
        // The step that returns false is a frame as well.
        int frames = 1;
        while (roll.step(c.maxBefore, c.maxAfter) && frames < 100) ++frames;
        EXPECT_EQ(frames, c.frames) << c.from << " to " << c.to;
        EXPECT_EQ(roll.shown(), c.to);
        EXPECT_EQ(c.maxBefore, c.maxAfter);
    }
}

TEST(ExpRollTest, WithoutAMaximumTheBarIsEmpty) { EXPECT_EQ(expPercent(5, 0), 0); }
