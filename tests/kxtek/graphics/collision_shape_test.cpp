/*
 * Checks when two collision shapes touch and how AllCollisions collects them into boxes and
 * frames. Touching depends on shared category bits, if asked for, and on whole coordinates whose
 * far edge still belongs to the shape. The cases run in both orders and at other places, because
 * neither may change the answer.
 */
#include "kxtek/graphics/collision_shape.h"

#include <gtest/gtest.h>

#include "kxtek/graphics/all_collisions.h"

namespace {

const auto rectangle = CollisionShap::createRectCollisionWithPoint;
const auto line = CollisionShap::createLineCollsion;

TEST(CollisionShape, TouchesWhatSharesAnEdge) {
    // The box covers 0 to 9 with both ends, so a neighbour from 9 touches it and one from 10
    // doesn't. Lines meet its edges, not its inside. The line past the corner runs where x + y is
    // 22, beyond the corner's 18, though the bounds of both overlap.
    const CollisionShap box = rectangle(1, 0, 0, 9, 9);
    const struct {
        const char* what;
        CollisionShap a, b;
        bool touch;
    } kCases[] = {
        {"a common edge", box, rectangle(1, 9, 0, 20, 9), true},
        {"side by side", box, rectangle(1, 10, 0, 20, 9), false},
        {"one above the other", box, rectangle(1, 0, 10, 9, 20), false},
        {"a line inside", box, line(1, 2, 2, 4, 4), false},
        {"a line into it", box, line(1, -5, 5, 5, 5), true},
        {"a line through it", box, line(1, -5, -5, 20, 21), true},
        {"a line past its corner", box, line(1, 7, 15, 15, 7), false},
        {"crossing lines", line(1, 10, 5, 0, 5), line(1, 4, 0, 4, 10), true},
        {"parallel lines", line(1, 0, 0, 10, 10), line(1, 1, 0, 11, 10), false},
        {"an end on a line", line(1, 0, 0, 10, 0), line(1, 5, 0, 5, 10), true},
    };
    for (const auto& c : kCases) {
        EXPECT_EQ(CollisionShap::touch(c.a, 0, 0, c.b, 0, 0, true), c.touch) << c.what;
        EXPECT_EQ(CollisionShap::touch(c.b, 0, 0, c.a, 0, 0, true), c.touch) << c.what << ", turned round";
        // The fraction of a position is cut off: 100.9 counts as 100. Rounded to 101, the common
        // edge would lie at 109 and 110 and be lost.
        EXPECT_EQ(CollisionShap::touch(c.a, 100, 50, c.b, 100.9f, 50, true), c.touch) << c.what << ", elsewhere";
        EXPECT_FALSE(CollisionShap::touch(c.a, 0, 0, c.b, 50, 0, true)) << c.what << ", far away";
    }
}

TEST(CollisionShape, OnlySharedCategoriesTouch) {
    const CollisionShap first = rectangle(1, 0, 0, 9, 9);
    const CollisionShap second = rectangle(2, 0, 0, 9, 9);
    // Categories are bits: 1 and 2 share none, 3 and 2 share one. A false last argument skips this
    // check.
    EXPECT_FALSE(CollisionShap::touch(first, 0, 0, second, 0, 0, true));
    EXPECT_TRUE(CollisionShap::touch(first, 0, 0, second, 0, 0, false));
    EXPECT_TRUE(CollisionShap::touch(rectangle(3, 0, 0, 9, 9), 0, 0, second, 0, 0, true));
}

TEST(CollisionShape, TheFarCornerBelongsToARectangle) {
    const CollisionShap box = CollisionShap::createRectCollision(1, 10, 20, 5, 5);
    // Five pixels from 10 end at 14, so getWidth() is the distance 14 - 10 = 4 and the middle is
    // 12.
    EXPECT_EQ(box.x2, 14);
    EXPECT_EQ(box.getWidth(), 4);
    EXPECT_EQ(box.getMedianX(), 12);
    EXPECT_EQ(box.getMedianY(), 22);
}

TEST(AllCollisions, IsFilledBoxByBox) {
    AllCollisions boxes(2);
    boxes.setCollisionRect(0, 1, 10, 10, 11, 11);
    boxes.setCollisionLine(1, 2, -5.5f, 3, 4, 3);
    boxes.setCollisionRect(2, 1, 500, 500, 1, 1);  // there is no third
    // The frame names the boxes 1, 2 and 0, but only two boxes exist, so 2 is dropped and {1, 0}
    // stays.
    boxes.setFrames({{1, 2, 0}});
    CollisionShap found;
    boxes.getAllBounds(found);
    // The line's -5.5 is cut to -5, and the rectangle's far corner is 10 + 11 - 1 = 20.
    EXPECT_EQ(std::tuple(found.x1, found.y1, found.x2, found.y2), std::tuple(-5, 0, 20, 20));
    EXPECT_EQ(boxes.getFrame(0), (CollisionGroup::Frame{1, 0}));
    EXPECT_FALSE(boxes.getCollision(2, found));
    ASSERT_TRUE(boxes.getFrameCollision(0, 0, found));
    EXPECT_EQ(found.kind, CollisionShap::Line);
    boxes.clearFrames();
    EXPECT_EQ(boxes.getFrameCount(), 0);
}

}  // namespace
