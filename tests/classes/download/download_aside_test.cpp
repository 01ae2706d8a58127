/*
 * Renders a text box that scrolls its lines upwards and judges it by the pixel rows that light up.
 * Each step draws some frames of a given length and then measures the picture.
 */
#include "Classes/download/download_aside.h"

#include "engine/run/director.h"
#include "tests/support/gl_surface.h"

namespace {

struct Aside : GLSurface {
    Aside() : GLSurface(960, 640) { director.setSurfaceSize({960, 640}); }
    ~Aside() override { director.releaseScenes(); }
    /// The rows that show something, from the top.
    [[nodiscard]] std::pair<int, int> rows() const {
        const auto image = picture();
        std::pair<int, int> found{-1, -1};
        for (int y = 0; y < image->height(); ++y)
            for (int x = 0; x < image->width(); ++x)
                if (pixelAt(*image, x, y).r > 100) found = {found.first < 0 ? y : found.first, y};
        return found;
    }
    engine::Director& director = engine::Director::get();
};

TEST_F(Aside, RisesThroughItsBoxOnce) {
    engine::Scene* const scene = engine::Scene::create();
    engine::Layer* const flipped = engine::Layer::create();
    // Turns the vertical axis over, so that y counts downwards and the box covers rows 60 to 160.
    flipped->setScaleY(-1);
    DownloadAside* const aside = DownloadAside::daWithWidthHeight({"first line", "second line"}, 200, 100);
    aside->setPosition({20, 60});  // from the top
    flipped->addChild(aside);
    scene->addChild(flipped);
    director.runWithScene(scene);
    const auto after = [&](int frames, float seconds) {
        for (int i = 0; i < frames; ++i) director.mainLoop(seconds);
        return rows();
    };
    const std::pair<int, int> nothing{-1, -1};
    EXPECT_EQ(after(2, 0), nothing);
    // After five seconds the text is still below the middle of the box, row 110.
    const auto [top, bottom] = after(10, 0.5f);
    EXPECT_GT(top, 110) << "the first line comes from below";
    EXPECT_LE(bottom, 160) << "and stays in the box";
    const auto [laterTop, laterBottom] = after(22, 0.5f);
    EXPECT_LT(laterTop, top);
    EXPECT_GE(laterTop, 60);
    // By now 31 seconds have passed in all; the text has left and does not come back until
    // restartPlay.
    EXPECT_EQ(after(30, 0.5f), nothing);
    aside->restartPlay();
    EXPECT_NE(after(20, 0.5f), nothing);
}

}  // namespace
