/*
 * Draws a small figure through KXSpriteData and compares the screen with a PlainCanvas, on which
 * the fixture works out the same parts and boxes from the same KXSpriteConfig by its own formulas.
 * Other tests ask the figure for bounds, names and boxes, or fill its tables with bad indexes. The
 * tables refer to each other by index: an animation lists frames, a frame lists parts, and a part
 * names a tile of the image set, while boxes have frame lists of their own. A change to figure()
 * therefore moves expected numbers in several tests.
 */
#include "kxtek/graphics/sprite_data.h"

#include <numbers>

#include "engine/gl/batch.h"
#include "engine/gl/matrix.h"
#include "tests/kxtek/graphics/drawing_test.h"

namespace {

/// A part of the sprite below.
struct Part {
    s32 x, y, tile;
    // Of the values used here, 0 leaves the tile as it is, 1 turns it, and 4 and 6 mirror it.
    u8 trans;
    float alpha, rotate, scaleX, scaleY;
};

/// What the editor exports for a figure: three animations, of which the last has a frame without parts.
KXSpriteConfig figure(bool complexMode) {
    KXSpriteConfig config(1, "figure");
    config.complexMode = complexMode;
    const Part parts[] = {
        {-10, -40, 0, 0, 1, 0, 1, 1},        {-4, -30, 1, 1, 0.5f, 90, 1, 1}, {2, -20, 2, 4, 1, 0, -1, 1},
        {-20, -20, 1, 6, 1, 30, 1.5f, 1.5f}, {0, 0, 2, 0, 0.75f, 180, -1, 1}, {5, 5, 99, 0, 1, 0, 1, 1},
    };
    for (const Part& part : parts) {
        config.x.push_back(part.x);
        config.y.push_back(part.y);
        config.tile.push_back(part.tile);
        config.trans.push_back(part.trans);
        config.alpha.push_back(part.alpha);
        config.rotate.push_back(part.rotate);
        config.scaleX.push_back(part.scaleX);
        config.scaleY.push_back(part.scaleY);
    }
    // Each list holds indexes into the parts above, the topmost part first. The last frame has
    // just part 5, whose tile 99 is not in the set of three, so it exists but shows nothing.
    config.scene_frame = {{0, 1, 2}, {3, 4}, {2, 1, 0, 4}, {}, {5}};
    // Box 3 has no mask bits and is not outlined, although a list in cd_frame names it.
    config.mask = {1, 2, 4, 0, 8};
    config.x1 = {-30, -20, -10, 0, 20};
    config.y1 = {-30, -25, -20, 0, -35};
    config.width = {20, 41, 15, 9, 8};
    config.height = {20, 30, 41, 9, 60};
    config.cd_frame = {{0}, {1, 2}, {3}, {4, 0}};
    config.animate_count = 3;
    config.names = {"stand", "run", "stand"};
    // From here on the tables are read as [animation][frame], so their rows must keep the same
    // lengths of 2, 1 and 3. The cd_ tables hold indexes into cd_frame, and the -1 and 9 among
    // them stand for no boxes.
    config.animates = {{0, 1}, {2}, {3, 0, 4}};
    config.cd_map = {{0, 0}, {1}, {2, 2, 2}};
    config.cd_atk = {{1, 2}, {3}, {0, 1, 2}};
    config.cd_def = {{3, 1}, {2}, {-1, 9, 0}};
    config.cd_ext = {{2, 3}, {0}, {3, 3, 3}};
    config.frame_alpha = {{1, 0.5f}, {0.75f}, {1, 1, 1}};
    return config;
}

class SpriteDataTest : public DrawingTest {
  protected:
    // Members are set up in the order of their declaration before this body runs, so the picture
    // exists when init() is called.
    SpriteDataTest() { bricks_->init(); }

    /// What a part of a frame covers, from the meaning of its numbers.
    void plainPart(PlainCanvas& canvas, const KXSpriteConfig& config, std::size_t p, KXPoint at, float opacity) {
        if (config.tile[p] >= bricks_->getCount()) return;
        const KXRect clip = bricks_->getClipRect(config.tile[p]);
        const bool turned = config.trans[p] == 1;
        const float w = turned ? clip.height : clip.width;
        const float h = turned ? clip.width : clip.height;
        const auto place = [&](KXPoint point) {
            switch (config.trans[p]) {
                case 1:
                    // A quarter turn clockwise, with y pointing down. Tile 1 is 31 x 20, so w is
                    // 20 after the turn, and its corner (0, 0) goes to (20, 0).
                    point = {w - point.y, point.x};
                    break;
                case 4:
                    point.x = w - point.x;
                    break;
                case 6:
                    point.y = h - point.y;
                    break;
            }
            if (config.complexMode) {
                const KXPoint center{std::floor(w / 2), std::floor(h / 2)};
                // A mirrored part of odd width needs the larger half as its pivot to stay in
                // place. With w = 17 the center is 8 and left is 9: point 0 goes to 9 + 8 = 17 and
                // point 17 to -8 + 8 = 0. A pivot of 8 would shift the part to -1 up to 16.
                const float left = config.scaleX[p] == -1 ? std::floor((w + 1) / 2) : center.x;
                const KXPoint scaled{(point.x - left) * config.scaleX[p], (point.y - center.y) * config.scaleY[p]};
                const float angle = config.rotate[p] * std::numbers::pi_v<float> / 180;
                point = center + KXPoint{scaled.x * std::cos(angle) - scaled.y * std::sin(angle),
                                         scaled.x * std::sin(angle) + scaled.y * std::cos(angle)};
            }
            return point + at + KXPoint{static_cast<float>(config.x[p]), static_cast<float>(config.y[p])};
        };
        canvas.draw(*sheet_, clip, place, Color(1, 1, 1, opacity * config.alpha[p]));
    }

    void plainBoxes(PlainCanvas& canvas, const KXSpriteConfig& config, s32 frame, KXPoint at, const Color& color) {
        if (frame < 0 || frame >= std::ssize(config.cd_frame)) return;
        for (const s32 box : config.cd_frame[frame]) {
            if (!config.mask[box]) continue;
            const float x = at.x + config.x1[box];
            const float y = at.y + config.y1[box];
            // The outline takes its last pixel, not the one after it: box 0 starts at -30 with a
            // width of 20 and ends at -11.
            canvas.outline(x, y, x + config.width[box] - 1, y + config.height[box] - 1, color);
        }
    }

    const engine::Ref<engine::Image> sheet_ = newPicture("sheets/set.png", 60, 50);
    const std::unique_ptr<KXBricks> bricks_ =
        KXBricks::create(recordOf({{0, 0, 20, 40}, {20, 0, 31, 20}, {22, 21, 17, 24}}), "save://sheets");
};

TEST_F(SpriteDataTest, DrawsEveryFrameWithItsBoxes) {
    const float opacity = 0.8f;
    const Color kBoxColors[] = {
        {0.63f, 0.94f, 0.54f, 1}, {0.84f, 0.38f, 0.38f, 1}, {0.2f, 0.76f, 0.91f, 1}, {0.87f, 0.84f, 0.78f, 1}};
    for (const bool complexMode : {false, true}) {
        const KXSpriteConfig config = figure(complexMode);
        const KXSpriteData sprite(config, bricks_.get());
        PlainCanvas canvas = emptyCanvas();
        const auto drawFrame = [&](int a, int f) {
            const KXPoint at{40.0f + 85 * f, 60.0f + 75 * a};
            const std::vector<s32>& parts = config.scene_frame[config.animates[a][f]];
            // Drawn from the back, so that the first part of the list ends up on top.
            for (auto part = parts.rbegin(); part != parts.rend(); ++part)
                plainPart(canvas, config, *part, at, opacity * config.frame_alpha[a][f]);
            const s32 boxes[] = {config.cd_map[a][f], config.cd_atk[a][f], config.cd_def[a][f], config.cd_ext[a][f]};
            for (int kind = 0; kind < 4; ++kind) plainBoxes(canvas, config, boxes[kind], at, kBoxColors[kind]);
            canvas.fill(at.x - 8, at.y, at.x + 8, at.y, kBoxColors[3]);
            canvas.fill(at.x, at.y - 8, at.x, at.y + 8, kBoxColors[3]);

            // The positions are absolute, so the translations must not add up from one frame to
            // the next.
            const engine::MatrixScope scope;
            graphics_->translate(at.x, at.y);
            graphics_->setOpacity(opacity);
            sprite.render(graphics_, a, f);
            // Setting the opacity returns the one before, which shows that render() left it as it
            // was. The boxes are then drawn at full opacity.
            EXPECT_EQ(graphics_->setOpacity(1), opacity);
            graphics_->translate(0.5f, 0.5f);  // lines are a pixel wide: now they fill one
            sprite.renderDebug(graphics_, a, f);
        };
        // The lambda fills the canvas as well as the screen, so the two can be compared only after
        // it has run.
        const auto screen = drawn([&] {
            for (int a = 0; a < sprite.getAnimateCount(); ++a)
                for (int f = 0; f < sprite.getFrameCount(a); ++f) drawFrame(a, f);
        });
        EXPECT_TRUE(canvas.isShownBy(*screen)) << (complexMode ? "complex" : "simple");
    }
}

TEST_F(SpriteDataTest, TellsWhatCanBeSeen) {
    const KXSpriteData sprite(figure(false), bricks_.get());
    // The odd corners and the mask of 7 show that a failed call leaves them alone, and that a
    // successful one replaces the corners but keeps the mask.
    CollisionShap out = CollisionShap::createRectCollision(7, 1, 2, 3, 4);
    const auto corners = [&out] { return std::vector<float>{out.x1, out.y1, out.x2, out.y2}; };
    const std::vector<float> untouched = corners();
    EXPECT_FALSE(sprite.getVisibleBounds(2, 0, out)) << "a frame without parts has no bounds";
    EXPECT_FALSE(sprite.getVisibleBounds(0, 2, out));
    EXPECT_FALSE(sprite.getVisibleBounds(3, out));
    EXPECT_EQ(corners(), untouched);
    EXPECT_TRUE(sprite.getVisibleBounds(0, 0, out));
    // Part 0 gives the left and top edges. Part 2 starts at (2, -20) and is 17 x 24, which gives
    // 19 and 4. Part 1 is turned to 20 x 31 and stays within them.
    EXPECT_EQ(corners(), (std::vector<float>{-10, -40, 19, 4}));
    EXPECT_TRUE(sprite.getVisibleBounds(0, out));
    // The second frame adds part 3, which starts at x = -20, and part 4, which ends at y = 24.
    EXPECT_EQ(corners(), (std::vector<float>{-20, -40, 19, 24}));
    sprite.getVisibleBounds(out);
    EXPECT_EQ(corners(), (std::vector<float>{-20, -40, 19, 24}));
    EXPECT_EQ(out.mask, 7);
}

TEST_F(SpriteDataTest, FindsAnimationsAndBoxes) {
    KXSpriteConfig config = figure(false);
    const KXSpriteData sprite(config, bricks_.get());
    EXPECT_EQ(sprite.getAnimateIndex("stand"), 2) << "the last of a name counts";
    EXPECT_EQ(sprite.getAnimateIndex("Run"), -1);
    CollisionShap box;
    // The map entry of this frame is 1, and cd_frame[1] lists boxes 1 and 2. The second of them
    // has the mask 4.
    EXPECT_EQ(sprite.getFrameCDCount(1, 0, KXSpriteData::MapBoxes), 2);
    EXPECT_TRUE(sprite.getFrameCD(1, 0, KXSpriteData::MapBoxes, 1, box));
    EXPECT_EQ(box.mask, 4);
    EXPECT_FALSE(sprite.getFrameCD(1, 0, KXSpriteData::MapBoxes, 2, box));
    EXPECT_EQ(sprite.getFrameCDCount(0, 0, 4), -1);
    EXPECT_FALSE(sprite.getFrameCD(0, 0, 4, 0, box));

    config.animate_count = 300;
    for (auto* table : {&config.animates, &config.cd_map, &config.cd_atk, &config.cd_def, &config.cd_ext})
        table->resize(300);
    config.frame_alpha.resize(300);
    config.names.resize(300);
    // The count wraps at 256: 300 - 256 = 44.
    EXPECT_EQ(KXSpriteData(config, bricks_.get()).getAnimateCount(), 44);
}

// Files name parts, frames and bricks that don't exist, and image sets that could not be built.
TEST_F(SpriteDataTest, BadNumbersDrawNothing) {
    KXSpriteConfig config = figure(true);
    // There are six parts, 0 to 5, so each of these indexes misses. With a single frame left in
    // the list, the other animations point at no frame at all.
    config.scene_frame = {{-1, 6, 2147483647}};
    config.cd_frame = {{-1, 5}};
    config.animates = {{0, -1}, {5}, {2147483647}};
    const KXSpriteData sprite(config, bricks_.get());
    const KXSpriteData without(figure(false), nullptr);
    engine::Batch::resetCounts();
    drawn([&] {
        for (int a = -1; a < 4; ++a)
            for (int f = -1; f < 4; ++f) {
                sprite.render(graphics_, a, f);
                without.render(graphics_, a, f);
            }
        sprite.renderDebug(graphics_, 0, 2);
    });
    EXPECT_EQ(engine::Batch::counts().quads, 0u);
    CollisionShap out;
    EXPECT_TRUE(without.getVisibleBounds(0, 0, out));
    // Without an image set the parts have no size but still count with their positions, from x =
    // -10 to x = 2.
    EXPECT_EQ(out.getWidth(), 12);
}

}  // namespace
