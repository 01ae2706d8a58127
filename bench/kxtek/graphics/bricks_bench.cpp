/*
 * Measures what drawing 10,000 small quads through BricksGroup and the batch costs, against one
 * glDrawArrays over the same triangles. A Scene cuts the picture into 32 bricks and scatters them
 * from a fixed seed, so both benchmarks see the same places. PlainCall turns a scene into vertex
 * data once, before timing, so its loop holds nothing but GL calls. BM_Bricks first draws both
 * ways and compares the pixels, which shows that the two timings are for equal work.
 */
#include "kxtek/graphics/bricks.h"

#include <benchmark/benchmark.h>

#include <array>
#include <random>
#include <vector>

#include "engine/gl/batch.h"
#include "engine/gl/program.h"
#include "engine/gl/state.h"
#include "engine/gl/surface.h"
#include "kxtek/graphics/brick_forms.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/texture/texture_2d_ext.h"

// 10,000 bricks of one picture as a map draws them, beside the same quads in one plain GL call.

namespace {

constexpr int kBricks = 10000;
constexpr int kSide = 16;

struct Place {
    int brick;
    float x, y;
};

/// The picture is the sample's lotus, 128 x 64.
class Scene {
  public:
    Scene() {
        KXImageConfig record(0, "lotus");
        record.output_file = "png";
        // Rows of eight bricks: i = 10 gives x = 2 * 16 = 32 and y = 1 * 16 = 16.
        for (int i = 0; i < 32; ++i) {
            record.x.push_back(i % 8 * kSide);
            record.y.push_back(i / 8 * kSide);
            record.width.push_back(kSide);
            record.height.push_back(kSide);
        }
        bricks = std::make_unique<BricksGroup>(record, "textures/plain");
        bricks->init();
        // The limits 944 and 624 are 960 - 16 and 640 - 16, so each brick lies wholly inside the
        // surface that pictureOf reads.
        std::mt19937 random(1);
        for (Place& place : places)
            place = {static_cast<int>(random() % 32), static_cast<float>(random() % 944),
                     static_cast<float>(random() % 624)};
    }

    std::unique_ptr<BricksGroup> bricks;
    std::array<Place, kBricks> places;
};

void drawBricks(const Scene& scene, const KXGraphics& graphics) {
    for (const Place& place : scene.places) scene.bricks->render(&graphics, place.brick, place.x, place.y, 0);
    // Quads still held in the batch would otherwise be missing when the caller reads the pixels or
    // stops the clock.
    engine::Batch::flush();
}

/// The same quads, ready for GL.
class PlainCall {
  public:
    explicit PlainCall(const Scene& scene) : texture_(scene.bricks->getKXTextuer()->getGLName()) {
        for (const Place& place : scene.places) {
            const KXRect clip = scene.bricks->getClipRect(place.brick);
            // Two triangles that share the edge 1-2. The low bit of a corner means right, the high
            // bit down: corner 3 of a clip at (32, 16) gets s = 48 / 128 = 0.375 and t = 32 / 64 =
            // 0.5.
            for (const int corner : {0, 1, 2, 2, 1, 3}) {
                const auto right = static_cast<float>(corner % 2 * kSide);
                const auto down = static_cast<float>(corner / 2 * kSide);
                corners_.insert(corners_.end(),
                                {place.x + right, place.y + down, (clip.x + right) / 128, (clip.y + down) / 64});
            }
        }
    }

    void draw() const {
        engine::Program::named(engine::Program::kPositionTextureColor)->use();
        engine::gl::bindTexture(texture_);
        engine::gl::enableAttributes(1u << engine::gl::kPositionAttribute | 1u << engine::gl::kTexCoordAttribute);
        const GLsizei stride = 4 * sizeof(float);
        // Both pointers lead into corners_ itself, which must stay alive and unmoved until the
        // draw call has read it. The texture coordinates start two floats into each vertex.
        glVertexAttribPointer(engine::gl::kPositionAttribute, 2, GL_FLOAT, GL_FALSE, stride, corners_.data());
        glVertexAttribPointer(engine::gl::kTexCoordAttribute, 2, GL_FLOAT, GL_FALSE, stride, corners_.data() + 2);
        glDrawArrays(GL_TRIANGLES, 0, 6 * kBricks);
    }

  private:
    GLuint texture_;
    std::vector<float> corners_;
};

// Clears first, so the picture holds this draw alone and the two calls may run in either order.
// The copy takes 4 bytes for each of 960 x 640 pixels.
template <class Draw>
std::vector<std::uint8_t> pictureOf(Draw draw) {
    glClear(GL_COLOR_BUFFER_BIT);
    draw();
    const auto image = engine::readSurface(960, 640);
    return {image->pixels(), image->pixels() + 960 * 640 * 4};
}

void BM_Bricks(benchmark::State& state) {
    const Scene scene;
    const KXGraphics graphics;
    const PlainCall plain(scene);
    if (pictureOf([&] { drawBricks(scene, graphics); }) != pictureOf([&] { plain.draw(); }))
        state.SkipWithError("the two pictures differ");
    for (auto _ : state) {
        drawBricks(scene, graphics);
        // Waits for GL to finish, so the drawing itself is timed and not just the handing over.
        // Such waiting need not use processor time, hence UseRealTime below.
        glFinish();
    }
}
BENCHMARK(BM_Bricks)->Unit(benchmark::kMicrosecond)->UseRealTime();

void BM_OnePlainCall(benchmark::State& state) {
    const Scene scene;
    const PlainCall plain(scene);
    for (auto _ : state) {
        plain.draw();
        glFinish();
    }
}
BENCHMARK(BM_OnePlainCall)->Unit(benchmark::kMicrosecond)->UseRealTime();

}  // namespace
