/*
 * Checks the two ways to fill a queue of steps: createRoots() appends points as they are given,
 * while createSmoothRoots() finds a way round blocked cells. KXAStar serves as the judge of
 * whether each leg is free.
 */
#include "Classes/units/hero/follow_target.h"

#include <gtest/gtest.h>

#include "Classes/map/kx_a_star.h"
#include "Classes/map/tiles.h"

namespace {

TEST(FollowTargetRoutes, TheFirstPointMakesTwoSteps) {
    ActQueue steps;
    FollowTarget::createRoots(steps, {10, 20});
    FollowTarget::createRoots(steps, {50, 60});
    ASSERT_EQ(steps.size(), 3u);
    EXPECT_EQ(steps[1].kind, ActPack::kWalk);
    EXPECT_EQ(steps[1].point, steps[0].point);
    EXPECT_EQ(steps[2].kind, ActPack::kArrive);
    EXPECT_EQ(steps[2].direction, 3);
}

TEST(FollowTargetRoutes, GoRoundWallsAndEndATileShort) {
    KXAStar::WalkGrid grid(10, std::vector<s32>(10));
    std::fill_n(grid[5].begin(), 8, kBlockedCell);
    const KXAStar finder(10, 10, grid);
    const KXPoint goal = tileCentre(8, 1);
    for (const KXPoint& start : {tileCentre(1, 1), KXPoint{159, 1}, tileCentre(4, 7)}) {
        ActQueue steps;
        FollowTarget::createSmoothRoots(steps, start, goal);
        // Each leg is tested from where the last one ended, so a corner cut between two good
        // points would show.
        KXPoint at = start;
        for (const ActPack& step : steps) {
            EXPECT_TRUE(finder.checkLine(at.x, at.y, step.point.x, step.point.y))
                << step.point.x << "," << step.point.y;
            at = step.point;
        }
        // The distances on both axes add up to one tile, so he stops beside the goal and not on
        // it.
        EXPECT_EQ(std::abs(at.x - goal.x) + std::abs(at.y - goal.y), kTileSize);
    }
    ActQueue steps;
    FollowTarget::createSmoothRoots(steps, {10, 10}, {40, 5});
    EXPECT_EQ(steps.back().point, (KXPoint{40, 5})) << "the next tile is walked to exactly";
}

}  // namespace
