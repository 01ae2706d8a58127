/*
 * Sprites are stepped through their animations by hand, drawn beside a PlainCanvas picture, and
 * left to play in a running scene. Their data comes from spriteOf, where an animation is just the
 * list of bricks it shows, so the expected indices can be counted off the braces. The stepping
 * tests need no bricks and pass null for them; the drawing tests share one sheet with two clips.
 */
#include "kxtek/scene/map_sprite.h"

#include "kxtek/graphics/sprite_data.h"
#include "kxtek/scene/world_sprite.h"
#include "tests/kxtek/scene/scene_test.h"

namespace {

using Step = void (*)(MapSpriteController&);

TEST(MapSpriteSteps, WrapAsTheControllerSays) {
    const engine::AutoreleasePool pool;
    const KXSpriteData data(spriteOf({{0, 0}, {0, 0, 0, 0, 0}, {0, 0, 0, 0}, {}}), nullptr);
    // Animations and frames wrap by the number there is. Animation -2 of 4 is 2, whose four frames
    // turn frame 5 into 1. setCurrentAnimate(4) goes to 0 and takes frame 3 along, which becomes 1
    // of 2. Looping back to frame 7 of five ends at 2.
    const struct {
        const char* step;
        int animation, frame;
        Step act;
        int newAnimation, newFrame;
    } kCases[] = {
        {"a frame counted from the end", 0, 0, [](auto& s) { s.setCurrentFrameIndex(-2, 5); }, 2, 1},
        {"an animation too far", 1, 3, [](auto& s) { s.setCurrentAnimate(4); }, 0, 1},
        {"a known name", 0, 1, [](auto& s) { s.setCurrentAnimate("animation 1"); }, 1, 1},
        {"an unknown name", 1, 3, [](auto& s) { s.setCurrentAnimate("sleep"); }, 1, 3},
        {"next", 1, 3, [](auto& s) { EXPECT_FALSE(s.changeToNextFrame()); }, 1, 4},
        {"next at the end", 1, 4, [](auto& s) { EXPECT_TRUE(s.changeToNextFrame()); }, 1, 4},
        {"loop", 1, 4, [](auto& s) { s.changeToNextFrameWithLoop(); }, 1, 0},
        {"loop to a frame", 1, 4, [](auto& s) { s.changeToNextFrameWithLoop(3); }, 1, 3},
        {"back", 1, 1, [](auto& s) { s.changeToPreFrame(); }, 1, 0},
        {"back at the start", 1, 0, [](auto& s) { s.changeToPreFrame(); }, 1, 0},
        {"loop back", 1, 0, [](auto& s) { s.changeTopreFrameWithLoop(); }, 1, 4},
        {"loop back to a frame", 1, 0, [](auto& s) { s.changeTopreFrameWithLoop(7); }, 1, 2},
        {"an animation without frames", 3, 0, [](auto& s) { s.changeToNextFrameWithLoop(); }, 3, 0},
        {"back in one without frames", 3, 0, [](auto& s) { s.changeTopreFrameWithLoop(); }, 3, 0},
    };
    for (const auto& c : kCases) {
        EMapSprite sprite(&data);
        sprite.setCurrentFrameIndex(c.animation, c.frame);
        c.act(sprite);
        EXPECT_EQ(sprite.getCurrentAnimateIndex(), c.newAnimation) << c.step;
        EXPECT_EQ(sprite.getCurrentFrameIndex(), c.newFrame) << c.step;
    }
}

TEST(MapSpriteSteps, LoopingCanGoOnToTheNextAnimations) {
    const engine::AutoreleasePool pool;
    const KXSpriteData data(spriteOf({{0, 0}, {0}, {0, 0}}), nullptr);
    EMapSprite sprite(&data);
    // Each end of an animation uses up one of the three: 01 goes on to 10, 10 to 20, and 21, with
    // no animation behind it, back to 20. From then on the last animation just loops.
    sprite.setChangeToNext(3);
    std::string story;
    for (int i = 0; i < 7; ++i) {
        story += std::to_string(sprite.getCurrentAnimateIndex()) + std::to_string(sprite.getCurrentFrameIndex()) + " ";
        sprite.changeToNextFrameWithLoop();
    }
    EXPECT_EQ(story, "00 01 10 20 21 20 21 ");
    EXPECT_EQ(sprite.getChangeToNext(), 0) << "the last animation uses one up, too";
}

TEST(MapSpriteSteps, WithoutDataNothingMoves) {
    const engine::AutoreleasePool pool;
    EMapSprite sprite(nullptr);
    sprite.setCurrentFrameIndex(3, 4);
    sprite.setCurrentAnimate("run");
    sprite.changeToNextFrameWithLoop();
    sprite.changeTopreFrameWithLoop();
    sprite.visit();
    EXPECT_EQ(sprite.getCurrentFrameIndex(), 0);
    // A sprite without data is at its end from the start, so code that plays until the end stops
    // at once.
    EXPECT_TRUE(sprite.isEnd());
}

class MapSpriteTest : public SceneTest {
  protected:
    MapSpriteTest() { bricks_->init(); }
    // Members are made in this order: the clips must be there before the bricks that are cut from
    // them, and the picture before the constructor's body calls init().
    const engine::Ref<engine::Image> sheet_ = newPicture("sheets/set.png", 50, 30);
    const std::vector<KXRect> clips_ = {{0, 0, 16, 16}, {20, 8, 16, 16}};
    const std::unique_ptr<KXBricks> bricks_ = KXBricks::create(recordOf(clips_), "save://sheets");
};

TEST_F(MapSpriteTest, DrawsWithItsOwnScaleOpacityTintAndBlend) {
    KXSpriteConfig config = spriteOf({{0, 1}});
    PlainCanvas canvas = emptyCanvas();
    // spriteOf puts the corner of a 16 pixel brick at (-8, -8). Doubled, that is 16 to the left of
    // x and 16 above y = 20, hence x - 16 and 4.
    const auto placed = [](float x) { return [x](KXPoint p) { return KXPoint{x - 16 + 2 * p.x, 4 + 2 * p.y}; }; };
    const Color tint(1, 0.5f, 0.25f, 0.75f);
    canvas.draw(*sheet_, clips_[1], placed(20), tint);
    canvas.draw(*sheet_, clips_[1], placed(60), tint, PlainCanvas::Blending::Add);
    canvas.draw(*sheet_, clips_[1], [](KXPoint p) { return p + KXPoint{92, 12}; });
    const auto screen = drawn([&] {
        float x = 20;
        for (const char* blend : {"", "BLEND_SCREEN"}) {
            config.output_blend = blend;
            const KXSpriteData data(config, bricks_.get());
            EMapSprite sprite(&data);
            sprite.setPosition(x, 20);
            sprite.setCurrentFrameIndex(0, 1);
            sprite.setSpriteScale(2);
            sprite.setSpriteColor(tint.r, tint.g, tint.b, 0);
            // The colour before this has alpha 0, yet the sprite is expected at 0.75: the opacity
            // takes the place of the colour's alpha.
            sprite.setSpriteOpacity(tint.a);
            sprite.visit();
            x += 40;
        }
        // What follows is drawn as if they had not been there.
        bricks_->render(graphics_, 1, 92, 12, 0);
    });
    EXPECT_TRUE(canvas.isShownBy(*screen));
}

TEST_F(MapSpriteTest, APlacedSpritePlaysByItself) {
    const KXSpriteData data(spriteOf({{0}, {0, 1, 0, 1}}), bricks_.get());
    KXWorldMapSprite record;
    record.animate_id = 1;
    record.frame_id = 2;
    record.x = 30;
    record.y = 40;
    const auto sprite = engine::Ref<KXMaplWorldSprite>::adopt(new KXMaplWorldSprite(&data, record));
    EXPECT_EQ(sprite->getPosition(), (engine::Point{30, 40}));
    root_->addChild(sprite.get());
    std::string story;
    for (int i = 0; i < 5; ++i) {
        story += std::to_string(sprite->getCurrentFrameIndex());
        // Each pass lasts just one update time, so the sprite goes on by one frame: from 2 to 3,
        // then round to 0. Nothing here calls a step itself.
        frames(1, EMapSprite::s_fUpdateTime);
    }
    EXPECT_EQ(story, "23012");
}

}  // namespace
