#include "engine/nodes/label.h"

#include <benchmark/benchmark.h>

#include <vector>

#include "bench/support/bare_free_type.h"
#include "engine/gl/batch.h"
#include "engine/gl/state.h"

namespace {

using namespace engine;

constexpr int kLabels = 1000;
constexpr int kSize = 20;

/// Six to eight characters, some of them new in each round.
std::string textOf(int label, int round) { return std::to_string(label * 7919 + round) + " 金币"; }

/// A thousand labels take a new text each and are drawn once. Without a GL surface the pictures are made all the same.
void BM_LabelsChangeTheirText(benchmark::State& state) {
    const AutoreleasePool pool;
    std::vector<Ref<Label>> labels;
    for (int i = 0; i < kLabels; ++i) labels.emplace_back(Label::create("", "Arial", kSize));
    int round = 0;
    for (auto _ : state) {
        ++round;
        for (int i = 0; i < kLabels; ++i) labels[i]->setString(textOf(i, round));
        for (const auto& label : labels) label->visit();
        Batch::flush();
        if (gl::context()) glFinish();
    }
}
BENCHMARK(BM_LabelsChangeTheirText)->Unit(benchmark::kMillisecond)->UseRealTime();

/// The yardstick: FreeType rasterises the same characters, and nothing is done with them.
void BM_BareFreeType(benchmark::State& state) {
    static const FT_Face face = openBareFace(kSize);
    int round = 0;
    for (auto _ : state) {
        ++round;
        for (int i = 0; i < kLabels; ++i) {
            const std::string text = textOf(i, round);
            for (const char c : text.substr(0, text.find(' ') + 1))
                FT_Load_Char(face, static_cast<FT_ULong>(c), FT_LOAD_RENDER | FT_LOAD_NO_BITMAP);
            for (const char32_t c : U"金币")
                if (c) FT_Load_Char(face, c, FT_LOAD_RENDER | FT_LOAD_NO_BITMAP);
            benchmark::DoNotOptimize(face->glyph->bitmap.buffer);
        }
    }
}
BENCHMARK(BM_BareFreeType)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
