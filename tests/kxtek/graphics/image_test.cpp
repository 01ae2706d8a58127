/*
 * Checks images made from a size, a file, a text or a foreign texture by drawing them at (10, 10)
 * and looking at the screen. The cases also cover what is freed and rebuilt on unloading, and the
 * empty result when no image can be made.
 */
#include "kxtek/graphics/image.h"

#include "tests/kxtek/graphics/drawing_test.h"

namespace {

class ImageTest : public DrawingTest {
  protected:
    engine::Ref<engine::Image> shown(const KXImage& image) {
        return drawn([&] { graphics_->drawImage(image.getTexture2D(), 10, 10); });
    }
};

TEST_F(ImageTest, ACanvasHasItsColourAlsoAfterALostContext) {
    const auto canvas = KXImage::createWithSize(100, 30, {1, 0, 0.5f, 0.5f});
    ASSERT_TRUE(canvas);
    EXPECT_EQ(canvas->getWidth(), 100u);
    EXPECT_EQ(canvas->getHeight(), 30u);
    // The memory is that of a texture of 128 x 32 with four bytes per pixel, larger than the 100 x
    // 30 asked for.
    EXPECT_EQ(canvas->getMemSize(), 16384u);
    PlainCanvas expected = emptyCanvas();
    expected.fill(10, 10, 109, 39, {1, 0, 0.5f, 0.5f});
    EXPECT_TRUE(expected.isShownBy(*shown(*canvas)));
    canvas->unload();
    EXPECT_EQ(canvas->getMemSize(), 0u);
    // No file stands behind this canvas, so its colour has to be filled in again, both on reload
    // and after the context is lost.
    canvas->reload();
    destroyAndRestoreContext();
    EXPECT_TRUE(expected.isShownBy(*shown(*canvas)));
}

TEST_F(ImageTest, AFailureIsNoImage) {
    EXPECT_FALSE(KXImage::createFromFile("res://none.png"));
    EXPECT_FALSE(KXImage::wrap(nullptr));
    EXPECT_FALSE(KXImage::createWithText("", "Arial", 20, true, 0, {}));
    for (const int size : {0, -5, 1 << 30}) EXPECT_FALSE(KXImage::createWithSize(size, 10, {}));
}

TEST_F(ImageTest, AWrappedTextureStaysItsOwners) {
    const auto picture = newPicture("picture.png", 20, 10);
    const auto image = KXImage::createFromFile("save://picture.png");
    ASSERT_TRUE(image);
    // The wrapper is destroyed at once. The texture must survive it, as the first image still
    // draws with it below.
    KXImage::wrap(image->getTexture2D()).reset();
    PlainCanvas expected = emptyCanvas();
    expected.draw(*picture, {0, 0, 20, 10}, [](KXPoint p) { return p + KXPoint{10, 10}; });
    EXPECT_TRUE(expected.isShownBy(*shown(*image)));
}

TEST_F(ImageTest, TextIsWhiteWithAnOutlineOnDemand) {
    const auto plain = KXImage::createWithText("pelk 荷", "Arial", 30, true, 0, {1, 0, 0, 1});
    const auto outlined = KXImage::createWithText("pelk 荷", "Arial", 30, true, 8, {1, 0, 0, 1});
    ASSERT_TRUE(plain && outlined);
    EXPECT_GT(outlined->getWidth(), plain->getWidth());
    // Red minus green is near 0 for white and grey, and large only where red stands alone. The
    // colour passed to createWithText() is therefore seen in the outline and not in the letters.
    const auto reddest = [this](const KXImage& image) {
        const auto screen = shown(image);
        int most = 0;
        for (int y = 0; y < 60; ++y)
            for (int x = 0; x < 200; ++x) most = std::max(most, pixelAt(*screen, x, y).r - pixelAt(*screen, x, y).g);
        return most;
    };
    EXPECT_LT(reddest(*plain), 10);
    EXPECT_GT(reddest(*outlined), 200);
}

}  // namespace
