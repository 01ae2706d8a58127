/*
 * Checks the helper functions on numbers: wrapping, rectangles, segments, steps and angles. The
 * cases lie mostly on the limits, because the functions differ in whether an edge or an exact step
 * still counts.
 */
#include "kxtek/graphics/util_tool.h"

#include <gtest/gtest.h>

#include <numbers>

namespace {

constexpr float kQuarter = std::numbers::pi_v<float> / 2;

TEST(UtilTool, WrapsIntoACycle) {
    const struct {
        // The sum is wrapped into 0 to m - 1, also from below: -7 + 10 = 3. A cycle of 0 gives 0
        // instead of a division by zero.
        int value, delta, m, result;
    } kCases[] = {{0, -1, 5, 4}, {3, 4, 5, 2}, {3, 4, 0, 0}, {0, -10, 5, 0}, {-7, 0, 5, 3}, {4, 0, 5, 4}};
    for (const auto& c : kCases) EXPECT_EQ(UtilTool::cycleValue(c.value, c.delta, c.m), c.result) << c.value;
}

TEST(UtilTool, SaysWhereRectanglesLie) {
    const struct {
        float x, y;
        int side;
    } kCases[] = {{0, 0, 0}, {10, 10, 0}, {-10, 0, 0}, {11, 0, 2}, {-11, 0, 1}, {0, 11, 8}, {0, -11, 4}, {11, 11, 10}};
    // The side is made of bits: 1 and 2 for a smaller and a greater x, 4 and 8 for a smaller and a
    // greater y, so (11, 11) gives 2 + 8 = 10. Rectangles that just touch give 0.
    for (const auto& c : kCases) {
        EXPECT_EQ(UtilTool::caculateCollision(0, 0, 10, 10, c.x, c.y, 10, 10), c.side) << c.x << ", " << c.y;
        EXPECT_EQ(UtilTool::isInRect(0, 0, 10, 10, c.x, c.y, 10, 10), c.side == 0);
        EXPECT_EQ(UtilTool::isCollisionRect(0, 0, 10, 10, c.x, c.y, c.x + 10, c.y + 10), c.side == 0);
    }
    EXPECT_TRUE(UtilTool::isRectCollision(5, 5, 10, 10, {15, 5}));
    EXPECT_FALSE(UtilTool::isRectCollision(5, 5, 10, 10, {15.1f, 5}));
    // The edge at 15 belongs to the rectangle above, but not here.
    EXPECT_FALSE(UtilTool::isPointCollision(5, 5, 10, 10, {15, 5}));
}

TEST(UtilTool, KnowsWhereSegmentsMeet) {
    EXPECT_TRUE(UtilTool::isInLine(0, 0, 10, 10, 0, 10, 10, 0));
    EXPECT_TRUE(UtilTool::isInLine(0, 0, 10, 0, 5, 0, 5, 9)) << "an end on the other one";
    EXPECT_TRUE(UtilTool::isInLine(0, 0, 1, 0, 5, 0, 6, 0)) << "on one line";
    EXPECT_FALSE(UtilTool::isInLine(0, 0, 10, 0, 5, 1, 5, 9));
    EXPECT_FALSE(UtilTool::isInLine(5, 1, 5, 9, 0, 0, 10, 0));
}

TEST(UtilTool, StepsTowardsATarget) {
    KXVValue v;
    EXPECT_FALSE(UtilTool::moveTo(v, 10, 0, 10)) << "a step as long as the way doesn't reach it";
    EXPECT_NEAR(v.x, 10, 1e-4);
    v = {};
    // The way is about 12.7 long, but 9 on each axis is less than the step of 10.
    EXPECT_TRUE(UtilTool::moveTo(v, 9, 9, 10)) << "the distance on each axis counts, not the way";
    EXPECT_EQ(v, (KXVValue{9, 9}));
    UtilTool::caculateMovePoint(v, -kQuarter, 100, 50);  // 100 a second for 50 ms
    // The step is 100 * 50 / 1000 = 5 and points to smaller y, so 9 becomes 4.
    EXPECT_NEAR(v.y, 4, 1e-4);
}

TEST(UtilTool, TurnsWithYUp) {
    EXPECT_FLOAT_EQ(UtilTool::caculateDegree(0, 1), kQuarter);
    EXPECT_FLOAT_EQ(UtilTool::radian2Degree(kQuarter), 90);
    EXPECT_FLOAT_EQ(UtilTool::degree2Radian(90), kQuarter);
    KXVValue v{3, 1};
    UtilTool::revolve(v, kQuarter);
    EXPECT_NEAR(v.x, -1, 1e-6);
    EXPECT_NEAR(v.y, 3, 1e-6);
    EXPECT_FLOAT_EQ(UtilTool::caculateDistanceWithPoint(1, 1, 4, 5), 5);
    // This is (15 - 10) / (30 - 10).
    EXPECT_FLOAT_EQ(UtilTool::getPercent(15, 10, 30), 0.25f);
}

}  // namespace
