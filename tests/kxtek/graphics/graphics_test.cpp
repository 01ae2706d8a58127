/*
 * Checks the drawing calls of KXGraphics against PlainCanvas or against single pixels. Most cases
 * draw one random picture through a texture and list the pieces expected on the screen; others
 * follow the colour, opacity and blend that the shared object keeps between calls. Anything a test
 * sets there lasts until it is changed, which is why the fixture's destructor puts plain values
 * back.
 */
#include "kxtek/graphics/graphics.h"

#include "engine/gl/batch.h"
#include "engine/gl/matrix.h"
#include "engine/gl/program.h"
#include "tests/kxtek/graphics/drawing_test.h"

namespace {

class GraphicsTest : public DrawingTest {
  protected:
    // The constructor's body runs after both members are made, so the picture is already decoded
    // when the texture takes it.
    GraphicsTest() { texture_.initWithImage(picture_.get()); }

    const engine::Ref<engine::Image> picture_ = newPicture("picture.png", 50, 40);
    CCTexture2DExt texture_{engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE};
};

/// A clip that is moved and stretched, as a place for PlainCanvas.
auto onto(const KXRect& clip, const KXRect& target) {
    // Both rectangles are captured by value, since the function outlives the arguments. With a
    // clip 10 wide and a target 30 wide, p.x = 5 lands 15 pixels right of the target's left edge.
    return [=](KXPoint p) {
        return KXPoint{target.x + p.x * target.width / clip.width, target.y + p.y * target.height / clip.height};
    };
}

TEST_F(GraphicsTest, PicturesLandWhereTheyAreDrawn) {
    const KXRect whole(0, 0, 50, 40);
    const KXRect clip(7, 5, 10, 12);
    struct Piece {
        KXRect clip, target;
    };
    const struct {
        const char* what;
        std::function<void(KXGraphics&)> draw;
        std::vector<Piece> pieces;
    } kCases[] = {
        {"whole", [](KXGraphics& g) { g.drawImage(11, 12); }, {{whole, {11, 12, 50, 40}}}},
        {"scaled", [](KXGraphics& g) { g.drawScaleImage(11, 12, 2, 0.5f); }, {{whole, {11, 12, 100, 20}}}},
        {"sized", [](KXGraphics& g) { g.drawImageSize(11, 12, 25, 80); }, {{whole, {11, 12, 25, 80}}}},
        {"clip", [&](KXGraphics& g) { g.drawClipImage(clip, 9, 8); }, {{clip, {9, 8, 10, 12}}}},
        {"stretched clip",
         [&](KXGraphics& g) {
             g.drawImageWithClipSize(clip, {9, 8, 30, 6});
         },
         {{clip, {9, 8, 30, 6}}}},
        {"tiles, the last ones cut",
         [&](KXGraphics& g) {
             // The width 25 holds two tiles of 10 and a rest of 5, the height 16 one tile of 12
             // and a rest of 4, so 3 * 2 pieces. A cut tile shows the left or upper part of the
             // clip at its own size instead of shrinking the whole.
             g.drawClipLoop(clip, {20, 30, 25, 16}, true);
         },
         {{clip, {20, 30, 10, 12}},
          {clip, {30, 30, 10, 12}},
          {{7, 5, 5, 12}, {40, 30, 5, 12}},
          {{7, 5, 10, 4}, {20, 42, 10, 4}},
          {{7, 5, 10, 4}, {30, 42, 10, 4}},
          {{7, 5, 5, 4}, {40, 42, 5, 4}}}},
        {"tiles across",
         [&](KXGraphics& g) {
             // Only the width is tiled, 10 + 5. The height of 12 is stretched to 24 in both
             // pieces.
             g.drawClipLoopH(clip, {20, 30, 15, 24}, true);
         },
         {{clip, {20, 30, 10, 24}}, {{7, 5, 5, 12}, {30, 30, 5, 24}}}},
        {"tiles down",
         [&](KXGraphics& g) {
             // Here the height is tiled, 12 + 6, and the width of 10 is stretched to 20.
             g.drawClipLoopV(clip, {20, 30, 20, 18}, true);
         },
         {{clip, {20, 30, 20, 12}}, {{7, 5, 10, 6}, {20, 42, 20, 6}}}},
        {"no tiles",
         [&](KXGraphics& g) {
             // With false as the last argument the clip is drawn once and stretched over the whole
             // target.
             g.drawClipLoopH(clip, {20, 30, 15, 24}, false);
         },
         {{clip, {20, 30, 15, 24}}}},
        {"tiles of nothing",
         [](KXGraphics& g) {
             // A tile without width never brings a loop nearer to the far side, so nothing may be
             // drawn and the call must still return.
             g.drawClipLoop({7, 5, 0, 12}, {20, 30, 25, 16}, true);
         },
         {}},
        {"tiles of no height",
         [](KXGraphics& g) {
             g.drawClipLoopV({7, 5, 10, 0}, {20, 30, 25, 16}, true);
         },
         {}},
    };
    for (const auto& c : kCases) {
        PlainCanvas canvas = emptyCanvas();
        for (const Piece& piece : c.pieces) canvas.draw(*picture_, piece.clip, onto(piece.clip, piece.target));
        engine::Batch::resetCounts();
        const auto screen = drawn([&] {
            // The calls in the table name no texture; they use the one set here.
            graphics_->beginImage(&texture_);
            c.draw(*graphics_);
        });
        EXPECT_TRUE(canvas.isShownBy(*screen)) << c.what;
        // All tiles of a case share one texture and go out in one call. The empty cases make none.
        EXPECT_LE(engine::Batch::counts().calls, 1u);
    }
}

TEST_F(GraphicsTest, AnAnchoredClipKeepsItsSize) {
    const KXRect clip(7, 5, 10, 10);
    const KXRect box(100, 50, 30, 20);
    for (int anchor = L_T; anchor <= R_B + 1; ++anchor) {
        // The anchors count row by row, three to a row. The box leaves 20 pixels free across and
        // 10 down, so a step is 10 or 5: anchor 5 is column 2, row 1, and gives (120, 55). One
        // past R_B falls back to the upper left corner.
        const KXPoint corner =
            anchor > R_B ? KXPoint{100, 50} : KXPoint{100.0f + 10 * (anchor % 3), 50.0f + 5 * (anchor / 3)};
        PlainCanvas canvas = emptyCanvas();
        canvas.draw(*picture_, clip, onto(clip, {corner.x, corner.y, 10, 10}));
        EXPECT_TRUE(canvas.isShownBy(*drawn([&] {
            graphics_->drawClipWithAnchor(&texture_, clip, box, static_cast<KXImgAnchor>(anchor));
        }))) << anchor;
    }
}

TEST_F(GraphicsTest, AnEllipseShowsWhatItCovers) {
    const auto screen = drawn([&] {
        graphics_->setDrawColor(0, 0, 0, 0);  // it doesn't count here
        graphics_->drawClipImageWithShape(&texture_, KXOvalFanTriangle(32, 5, 4, 40, 30));
    });
    const auto whole = drawn([&] {
        graphics_->setDrawColor(1, 1, 1, 1);
        graphics_->drawImage(&texture_, 0, 0);
    });
    const auto empty = drawn([] {});
    for (int y = 0; y < 40; ++y) {
        for (int x = 0; x < 50; ++x) {
            // The ellipse lies in a box of 40 x 30 at (5, 4), so its centre is (25, 19) and its
            // radii are 20 and 15. A distance below 1 is inside, where the picture must show as if
            // drawn whole.
            const float distance = std::hypot((x + 0.5f - 25) / 20, (y + 0.5f - 19) / 15);
            if (std::abs(distance - 1) < 0.1f) continue;  // the ellipse has corners
            const engine::Color4 expected = pixelAt(distance < 1 ? *whole : *empty, x, y);
            EXPECT_NEAR(pixelAt(*screen, x, y).r, expected.r, 2) << x << ", " << y;
        }
    }
}

TEST_F(GraphicsTest, OpacityFadesPicturesAndLinesButNoFilledShapes) {
    const Color orange(1, 0.5f, 0, 1);
    const Color half(1, 0.5f, 0, 0.5f);
    PlainCanvas canvas = emptyCanvas();
    canvas.fill(10, 10, 19, 29, orange);
    canvas.fill(40, 10, 60, 10, half);
    canvas.draw(*picture_, {0, 0, 50, 40}, onto({0, 0, 50, 40}, {100, 100, 50, 40}), {1, 1, 1, 0.5f});
    EXPECT_TRUE(canvas.isShownBy(*drawn([&] {
        graphics_->setColor(orange);
        // Both setters answer the opacity from before. The second one multiplies, 0.25 * 2 = 0.5,
        // and this is the alpha expected of the line and the picture. The picture doesn't take the
        // orange colour.
        EXPECT_EQ(graphics_->setOpacity(0.25f), 1);
        EXPECT_EQ(graphics_->setMultiOpacity(2), 0.25f);
        graphics_->fillRect(10, 10, 10, 20);
        graphics_->drawLine(40.5f, 10.5f, 60.5f, 10.5f);
        graphics_->drawImage(&texture_, 100, 100);
    })));
    graphics_->setDrawColor(1, 0, 0, 0.75f);
    // The alpha of setDrawColor() becomes the opacity too.
    EXPECT_EQ(graphics_->getOpacity(), 0.75f);
}

TEST_F(GraphicsTest, BlendsAddOrCover) {
    PlainCanvas canvas = emptyCanvas();
    canvas.draw(*picture_, {0, 0, 50, 40}, onto({0, 0, 50, 40}, {20, 20, 50, 40}), {}, PlainCanvas::Blending::Add);
    EXPECT_TRUE(canvas.isShownBy(*drawn([&] {
        graphics_->pushBlend();
        graphics_->setBlend(kBlendScreen);
        graphics_->drawImage(&texture_, 20, 20);
        graphics_->popBlend();
    })));
    // The pop has to restore the blend kept by the object as well as the one set in the engine, or
    // later drawings would go by a wrong one.
    EXPECT_EQ(graphics_->getBlend(), BlendMode{});
    EXPECT_EQ(engine::gl::blend(), BlendMode{});
}

TEST_F(GraphicsTest, WhatIsPushedComesBackAndNoMore) {
    const Color first(1, 0, 0, 1);
    graphics_->setColor(first);
    graphics_->pushDrawColor();
    graphics_->setColor(0, 1, 0, 1);
    graphics_->popDrawColor();
    EXPECT_EQ(graphics_->getColor(), first);
    // Nothing is left on either stack now, so these two calls must change nothing.
    graphics_->popDrawColor();
    graphics_->popBlend();
    EXPECT_EQ(graphics_->getColor(), first);
}

TEST_F(GraphicsTest, DrawsNothingWithoutAPicture) {
    CCTexture2DExt empty(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
    engine::Batch::resetCounts();
    drawn([&] {
        // One case is no texture, the other a texture that was never given an image.
        for (CCTexture2DExt* texture : {static_cast<CCTexture2DExt*>(nullptr), &empty}) {
            graphics_->drawImage(texture, 0, 0);
            graphics_->drawClipImageWithShape(texture, KXOvalFanTriangle(8, 5, 5, 5));
        }
    });
    EXPECT_EQ(engine::Batch::counts().quads, 0u);
}

// Whatever draws first with the shared object decides over its start values.
TEST_F(GraphicsTest, AnObjectOfOnesOwnStartsWithTheBlendOfTheMoment) {
    engine::gl::setBlend(kBlendScreen);
    EXPECT_EQ(KXGraphics().getBlend(), kBlendScreen);
}

TEST_F(GraphicsTest, ShapesCoverTheirRectangle) {
    const auto screen = drawn([&] {
        graphics_->setColor({1, 1, 1, 1});
        graphics_->fillOval(20, 20, 60, 40);
        graphics_->drawOval(120, 20, 60, 40);
        const KXPoint corners[] = {{20.5f, 100.5f}, {60.5f, 100.5f}, {60.5f, 140.5f}};
        // drawPolygon() joins the corners in order and leaves out the side from the last to the
        // first, which would pass (40, 120). Moved by 100, fillPolygon() adds that side at (140,
        // 120) but leaves the inside at (150, 110) empty.
        graphics_->drawPolygon(corners, 3);
        graphics_->translate(100, 0);
        graphics_->fillPolygon(corners, 3);
    });
    const struct {
        const char* what;
        int x, y;
        bool white;
    } kCases[] = {
        {"inside a filled oval", 50, 40, true}, {"in its corner", 23, 22, false},
        {"at its edge", 77, 40, true},          {"inside an outline", 150, 40, false},
        {"an open outline", 60, 120, true},     {"its missing side", 40, 120, false},
        {"a closed outline", 140, 120, true},   {"nothing fills it", 150, 110, false},
    };
    for (const auto& c : kCases) EXPECT_EQ(pixelAt(*screen, c.x, c.y).r == 255, c.white) << c.what;
}

}  // namespace
