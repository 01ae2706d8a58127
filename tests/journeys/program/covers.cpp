/*
 * Keeps what was drawn together with the GL state it was drawn in, and paints it again to judge a
 * single pixel. add() fills two lists in step: one entry of state per call, and all quads in one
 * flat row. hides() has redOver() paint the later covers over white and over black, and compares
 * the two results.
 */
#include "tests/journeys/program/covers.h"

#include <utility>

#include "engine/gl/witness.h"
#include "engine/run/director.h"

namespace {

// The difference is 255 with nothing on top and 0 under something opaque. A cover of 92% opacity
// leaves about 20 and hides; one of 80% leaves about 51 and doesn't.
constexpr int kLeastShimmer = 24;  // of 255

// The far edges are outside: a clip at x 10 with width 5 lets 10 to 14 through.
bool lets(const engine::gl::Scissor& clip, int x, int y) {
    return !clip.on || (x >= clip.x && x < clip.x + clip.width && y >= clip.y && y < clip.y + clip.height);
}

// Corners 0 and 3 are taken as opposite ones. Of the column-major matrix only the flat part is
// used: elements 0, 1, 4 and 5 turn and scale, 12 and 13 move.
engine::gl::Scissor pixelsOf(const engine::Quad& quad, const engine::Matrix4& matrix) {
    const auto& m = matrix.m;
    const engine::Vertex &from = quad.corners[0], &to = quad.corners[3];
    const engine::Rect local(from.x, from.y, to.x - from.x, to.y - from.y);
    return engine::gl::inPixels(engine::AffineTransform{m[0], m[1], m[4], m[5], m[12], m[13]}.apply(local));
}

}  // namespace

void Covers::add(int order, const engine::Batch::Material& material, std::span<const engine::Quad> quads) {
    // Matrix, blend and scissor are read from the current state, so the call must come while those
    // of the drawing node are still set.
    covers_.push_back({order, material, material.program, engine::modelViewMatrix(), engine::gl::blend(),
                       engine::gl::scissor(), quads.size()});
    quads_.insert(quads_.end(), quads.begin(), quads.end());
}

/// Only the textures know how clear they are: that one pixel is painted, over white and over black.
bool Covers::hides(int order, const engine::Point& pixel) const {
    const int x = static_cast<int>(pixel.x);
    // GL counts rows from the bottom: at a height of 640, row 0 from the top becomes 639.
    const int y = static_cast<int>(engine::Director::get().getUISize().height - 1 - pixel.y);
    const engine::MatrixScope matrix;
    const engine::gl::Blend blend = engine::gl::blend();
    const bool painting = std::exchange(engine::gl::painting, true);
    // The scissor also limits glClear, so clearing and painting touch this one pixel only.
    engine::gl::setScissor({true, x, y, 1, 1});
    const int shimmer = redOver(1, order, x, y) - redOver(0, order, x, y);
    engine::gl::setScissor({});
    engine::gl::painting = painting;
    engine::gl::setBlend(blend);
    return shimmer < kLeastShimmer;
}

int Covers::redOver(float ground, int order, int x, int y) const {
    glClearColor(ground, ground, ground, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    auto next = quads_.begin();
    for (const Cover& cover : covers_) {
        const std::span quads(next, cover.quads);
        // Must advance before a cover is skipped, or the next cover would get the wrong quads.
        next += static_cast<std::ptrdiff_t>(cover.quads);
        if (cover.order <= order || !lets(cover.clip, x, y)) continue;
        engine::gl::setBlend(cover.blend);
        engine::loadMatrix(cover.matrix);
        for (const engine::Quad& quad : quads)
            if (lets(pixelsOf(quad, cover.matrix), x, y)) engine::Batch::add(cover.material, &quad, 1);
    }
    // Batched quads have to be drawn before the pixel is read back.
    engine::Batch::flush();
    std::uint8_t rgba[4] = {};
    glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
    // One channel is enough: the ground is grey, and the covers' own colour drops out of the
    // difference.
    return rgba[0];
}
