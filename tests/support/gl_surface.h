#pragma once

#include <gtest/gtest.h>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "engine/gl/image.h"

/// A test with a GL surface, cleared to black, and an object pool of its own. The director's view is as large: one
/// design unit is one pixel, the origin lies at the lower left and y points up. Other sizes, up to 1280 x 1280: `struct
/// Hud : GLSurface { Hud() : GLSurface(960, 640) {} };`
class GLSurface : public testing::Test {
  protected:
    explicit GLSurface(int width = 256, int height = 256);
    ~GLSurface() override;

    void clear(engine::Color4 color = {0, 0, 0, 255});
    /// What is on the surface now, for looksLike() or for single pixels.
    [[nodiscard]] engine::Ref<engine::Image> picture() const;
    /// What a phone does to a game in the background: every GL object is gone, then all is made again.
    void destroyAndRestoreContext();

    const int width_;
    const int height_;

  private:
    void prepare();

    engine::AutoreleasePool pool_;
};

/// The colour of one pixel, counted from the top left; transparent outside the picture.
[[nodiscard]] engine::Color4 pixelAt(const engine::Image& image, int x, int y);
