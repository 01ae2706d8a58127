/*
 * Measures drawing ten thousand small blended quads through Batch, beside one bare glDrawElements
 * with the same places and the same texture. addQuads serves both batch benchmarks: one times
 * adding, flushing and GL's work together, the other stops the clock before the flush.
 */
#include "engine/gl/batch.h"

#include <benchmark/benchmark.h>

#include "engine/gl/image.h"
#include "engine/gl/matrix.h"
#include "engine/gl/program.h"
#include "engine/gl/state.h"
#include "engine/gl/texture.h"

namespace {

using namespace engine;

// Makes 40,000 vertices, which 16-bit indices can still reach; they end at 65,535.
constexpr int kQuads = 10000;
constexpr float kSide = 32;

/// A half transparent picture of 32 x 32.
Texture* picture() {
    static const Ref<Texture> texture = [] {
        const auto image = Ref<Image>::adopt(new Image(32, 32));
        // Each fourth byte is the alpha of 128, and the colours stay below it.
        for (int i = 0; i < 32 * 32 * 4; ++i)
            image->pixels()[i] = i % 4 == 3 ? 128 : static_cast<std::uint8_t>(i % 128);
        return Ref<Texture>(Texture::fromImage(image.get()));
    }();
    return texture.get();
}

// With a side of 32, the quads stay within 960 x 640, and no two of the ten thousand share a
// place. Number 100 lies at 3700 % 928 = 916 and 5300 % 608 = 436.
Point placeOf(int i) { return {static_cast<float>(i * 37 % 928), static_cast<float>(i * 53 % 608)}; }

/// The way nodes draw: each one with a matrix and a colour of its own.
void addQuads() {
    const Batch::Material material{nullptr, picture()->glName(), 0};
    for (int i = 0; i < kQuads; ++i) {
        // Ends with each quad, so that the moves don't add up from one to the next.
        const MatrixScope scope;
        const Point place = placeOf(i);
        multiplyMatrix(Matrix4::from({1, 0, 0, 1, place.x, place.y}));
        const Quad quad = Quad::of({0, 0, kSide, kSide}, {0, 0, 1, 1}, {255, 255, 255, 255});
        Batch::add(material, &quad, 1);
    }
}

void BM_BlendedQuads(benchmark::State& state) {
    for (auto _ : state) {
        addQuads();
        Batch::flush();
        glFinish();
    }
}
BENCHMARK(BM_BlendedQuads)->Unit(benchmark::kMillisecond)->UseRealTime();

/// The yardstick: the same quads placed in one array and drawn by one plain call.
void BM_BlendedQuadsBareGL(benchmark::State& state) {
    std::vector<Vertex> vertices(kQuads * 4);
    std::vector<std::uint16_t> indices;
    // Two triangles share the edge between corners 1 and 2; the second quad gets 4, 5, 6, 6, 5, 7.
    for (int first = 0; first < kQuads * 4; first += 4)
        for (const int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<std::uint16_t>(first + corner));
    const auto* const start = reinterpret_cast<const char*>(vertices.data());
    for (auto _ : state) {
        for (int i = 0; i < kQuads; ++i) {
            const Point place = placeOf(i);
            for (int corner = 0; corner < 4; ++corner) {
                // The corner's low bit is its column and the next bit its row. The texture runs
                // the other way up: corner 2 lies at y + 32 and has the texture coordinates 0, 0.
                const auto u = static_cast<float>(corner & 1);
                const auto v = static_cast<float>(corner >> 1);
                vertices[i * 4 + corner] = {place.x + u * kSide, place.y + v * kSide, 0, 255, 255, 255, 255, u, 1 - v};
            }
        }
        Program::named(Program::kPositionTextureColor)->use();
        gl::bindTexture(picture()->glName());
        gl::enableAttributes(7);
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), start + offsetof(Vertex, x));
        glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), start + offsetof(Vertex, r));
        glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), start + offsetof(Vertex, u));
        glDrawElements(GL_TRIANGLES, kQuads * 6, GL_UNSIGNED_SHORT, indices.data());
        glFinish();
    }
}
BENCHMARK(BM_BlendedQuadsBareGL)->Unit(benchmark::kMillisecond)->UseRealTime();

/// What the batch itself costs, without GL's part.
void BM_AddQuads(benchmark::State& state) {
    const ClipScope nothing({0, 0, 0, 0});
    for (auto _ : state) {
        addQuads();
        // The flush can't be left out, or the quads of all rounds would pile up; it is only kept
        // out of the time.
        state.PauseTiming();
        Batch::flush();
        glFinish();
        state.ResumeTiming();
    }
}
BENCHMARK(BM_AddQuads)->Unit(benchmark::kMillisecond);

}  // namespace
