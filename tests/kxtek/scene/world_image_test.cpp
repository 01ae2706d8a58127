/*
 * World images are checked for the rectangle they take around their anchor, for their drift from
 * visit to visit, and for how they lag behind a moving layer. The picture is 64 x 32, so a turn
 * that swaps the sides shows in the numbers.
 */
#include "kxtek/scene/world_image.h"

#include "engine/gl/matrix.h"
#include "tests/kxtek/scene/scene_test.h"

namespace {

class WorldImageTest : public SceneTest {
  protected:
    WorldImageTest() { bricks_->init(); }

    static KXWorldMaptImage record(s32 anchor, s32 trans, s32 x = 100, s32 y = 100) {
        KXWorldMaptImage placed;
        placed.anchor = anchor;
        placed.trans = trans;
        placed.x = x;
        placed.y = y;
        return placed;
    }

    const engine::Ref<engine::Image> sheet_ = newPicture("sheets/set.png", 64, 32);
    const std::unique_ptr<KXBricks> bricks_ = KXBricks::create(recordOf({{0, 0, 64, 32}}), "save://sheets");
};

TEST_F(WorldImageTest, LiesAroundItsAnchorAsItIsTurned) {
    // Turns 1 and 7 swap the sides, 2 and 4 keep them, and the anchor is applied to the turned
    // size: C_B with turn 1 gives -32 / 2 and -64. The unknown anchor 9 counts as L_T.
    const struct {
        s32 anchor, trans;
        KXRect rect;
    } kCases[] = {
        {L_T, 0, {0, 0, 64, 32}},     {C_C, 4, {-32, -16, 64, 32}}, {R_T, 2, {-64, 0, 64, 32}},
        {C_B, 1, {-16, -64, 32, 64}}, {R_B, 7, {-32, -64, 32, 64}}, {9, 0, {0, 0, 64, 32}},
    };
    for (const auto& c : kCases)
        EXPECT_EQ(KXWorldImage(bricks_.get(), record(c.anchor, c.trans)).getImageRect(), c.rect) << c.anchor;

    KXWorldImage image(bricks_.get(), record(C_B, 1));
    PlainCanvas canvas = emptyCanvas();
    // At (100, 100) the turned picture covers x 84 to 116 and y 36 to 100; its top row becomes the
    // right edge.
    canvas.draw(*sheet_, {0, 0, 64, 32}, [](KXPoint p) { return KXPoint{84 + 32 - p.y, 36 + p.x}; });
    EXPECT_TRUE(canvas.isShownBy(*drawn([&] { image.visit(); })));
}

TEST_F(WorldImageTest, DriftsAndComesInAgain) {
    KXWorldImage image(bricks_.get(), record(L_T, 0, 495, 0));
    image.setSpeed(2);
    image.setWrapX(500);
    std::vector<float> places;
    for (int i = 0; i < 4; ++i) {
        image.visit();
        places.push_back(image.getPositionX());
    }
    // Each visit moves the image by 2. The third would reach 501, past 500, so it starts again one
    // picture width left of 0.
    EXPECT_EQ(places, (std::vector<float>{497, 499, -64, -62}));
}

// A picture of the distance goes 0.25 of the way that the map goes, from where it stood first.
TEST_F(WorldImageTest, FollowsTheMapByAPart) {
    struct Seen : KXWorldImage {
        using KXWorldImage::KXWorldImage;
        void draw() override { x = engine::modelViewMatrix().m[12]; }
        float x = 0;
    };
    const engine::Ref<engine::Node> layer = engine::Node::create();
    const engine::Ref<engine::Node> group = engine::Node::create();
    const auto far = engine::Ref<Seen>::adopt(new Seen(bricks_.get(), record(L_T, 0)));
    const auto near = engine::Ref<Seen>::adopt(new Seen(bricks_.get(), record(L_T, 0)));
    far->setParallaxFactor({0.75f, 0.75f});
    layer->addChild(group.get());
    group->addChild(far.get());
    group->addChild(near.get());
    std::vector<float> ways;
    for (const float camera : {40.0f, 80.0f, 44.0f}) {
        layer->setPosition({-camera, 0});
        // The matrix starts afresh for each camera, so m[12] holds only what the nodes add. The
        // first visit, at 40, fixes the far picture at 60; at 80 the map has gone 40 further and
        // the picture 10.
        engine::loadMatrix({});
        layer->visit();
        ways.push_back(far->x - 60);
        EXPECT_EQ(near->x, 100 - camera);
    }
    EXPECT_EQ(ways, (std::vector<float>{0, -10, -1}));
}

}  // namespace
