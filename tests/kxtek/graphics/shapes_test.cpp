/*
 * Checks rectangles, the point fan of an oval and the packing of colors on plain values, with
 * nothing drawn.
 */
#include "kxtek/graphics/shapes.h"

#include <gtest/gtest.h>

#include "kxtek/graphics/color.h"

namespace {

TEST(Shapes, ARectangleFromText) {
    KXRect rect;
    EXPECT_EQ(rect, KXRect(0, 0, 1, 1));
    EXPECT_FALSE(rect.fromString("1,2,3"));
    EXPECT_EQ(rect, KXRect(0, 0, 1, 1));
    // A number too many is ignored, while too few left the rectangle as it was.
    EXPECT_TRUE(rect.fromString("1,-2,3,4,5"));
    EXPECT_EQ(rect, KXRect(1, -2, 3, 4));
}

TEST(Shapes, RectanglesFromCornersAndFromOthers) {
    EXPECT_EQ(KXRect::createWith2Point(10.5f, 0, 2.2f, 5), KXRect(2.2f, 0, 8, 5));
    EXPECT_EQ(KXRect::intersect({0, 0, 10, 10}, {5, 8, 10, 10}), KXRect(5, 8, 5, 2));
    // The two don't overlap in x, and the width is then 0 rather than 10 - 20 = -10.
    EXPECT_EQ(KXRect::intersect({0, 0, 10, 10}, {20, 5, 10, 10}), KXRect(20, 5, 0, 5));
}

TEST(Shapes, AFanClosesAndHasEightSidesAtLeast) {
    const KXOvalFanTriangle circle(3, 10, 20, 5);
    // The center, eight rim points and the first rim point again make 10, though 3 sides were
    // asked for.
    ASSERT_EQ(circle.points().size(), 10u);
    EXPECT_EQ(circle.points()[0], (KXPoint{10, 20}));
    EXPECT_EQ(circle.points()[1], (KXPoint{15, 20}));
    EXPECT_EQ(circle.points()[9], circle.points()[1]);
    EXPECT_EQ(circle.bounds(), KXRect(5, 15, 10, 10));
    EXPECT_EQ(KXOvalFanTriangle(30, 0, 0, 4, 2).points().size(), 32u);
}

TEST(Color, PacksItsChannels) {
    Color color;
    EXPECT_EQ(color.toARGB(), 0xFFFFFFFF);
    color.setARGB(0x80FF4000);
    EXPECT_FLOAT_EQ(color.a, 128 / 255.0f);
    EXPECT_EQ(color.r, 1);
    EXPECT_EQ(color.b, 0);
    EXPECT_EQ(color.toARGB(), 0x80FF4000);
}

}  // namespace
