/*
 * Checks how the batch gathers quads into draw calls. Quads handed to Batch::add wait until their
 * material or blending changes or the batch is flushed; the counters, reset at the start of a
 * test, tell how many calls and quads went out.
 */
#include "engine/gl/batch.h"

#include "engine/gl/matrix.h"
#include "engine/gl/primitives.h"
#include "engine/gl/program.h"
#include "engine/gl/state.h"
#include "engine/gl/texture.h"
#include "tests/support/gl_surface.h"
#include "tests/support/picture.h"

namespace {

using namespace engine;

// Compares red, green and blue only; alpha is left out.
bool near(Color4 a, Color4 b, int tolerance = 2) {
    return std::abs(a.r - b.r) <= tolerance && std::abs(a.g - b.g) <= tolerance && std::abs(a.b - b.b) <= tolerance;
}

/// One premultiplied colour as a texture of 2 x 2.
Ref<Texture> textureOf(Color4 color) {
    const auto image = Ref<Image>::adopt(new Image(2, 2));
    for (int i = 0; i < 16; i += 4) {
        image->pixels()[i] = color.r;
        image->pixels()[i + 1] = color.g;
        image->pixels()[i + 2] = color.b;
        image->pixels()[i + 3] = color.a;
    }
    return Texture::fromImage(image.get());
}

void drawAt(const Texture& texture, float x, Color4 color = {}) {
    const Quad quad = Quad::of({x, 0, 10, 10}, {0, 0, 1, 1}, color);
    Batch::add({nullptr, texture.glName(), texture.maskName()}, &quad, 1);
}

class BatchTest : public GLSurface {};

TEST_F(BatchTest, SendsNeighboursThatShareTheirMaterialInOneCall) {
    const Ref<Texture> a = textureOf({255, 0, 0, 255});
    const Ref<Texture> b = textureOf({0, 255, 0, 255});
    Batch::resetCounts();
    for (int i = 0; i < 100; ++i) drawAt(*a, 0);
    drawAt(*b, 0);
    drawAt(*a, 0);
    gl::setBlend({GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA});  // ordinary blending, spelt the other way
    drawAt(*a, 0);
    gl::setBlend({GL_ONE, GL_ONE});
    drawAt(*a, 0);
    Batch::flush();
    // The first 100 quads make one call and `b` the second. The next two quads of `a` share the
    // third, since both ways of writing ordinary blending count as the same state, and adding
    // blend needs the fourth. That makes 100 + 4 quads.
    EXPECT_EQ(Batch::counts().calls, 4u);
    EXPECT_EQ(Batch::counts().quads, 104u);
}

TEST_F(BatchTest, DrawsMoreQuadsThanOneCallTakes) {
    // Their 160000 corners are more than 16-bit indices can address. All but the last cover a
    // single unit in the corner, so the pixel checked below has its colour from the last quad
    // alone.
    const std::vector<Quad> quads(40000, Quad::of({0, 0, 1, 1}, {0, 0, 1, 1}, {0, 0, 1, 0}));
    std::vector<Quad> all = quads;
    all.back() = Quad::of({0, 0, 10, 10}, {0, 0, 1, 1}, {9, 90, 200, 255});
    Batch::resetCounts();
    Batch::add({}, all.data(), all.size());
    EXPECT_TRUE(near(pixelAt(*picture(), 5, height_ - 5), {9, 90, 200, 255}));
    EXPECT_EQ(Batch::counts().quads, 40000u);
}

}  // namespace
