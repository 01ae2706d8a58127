/*
 * Measures what text costs: laying out 500 characters at once or one by one, against bare
 * FreeType, and then drawing ten finished boxes again and again. textOf() supplies the characters
 * for all of them, and its round number decides whether they are new or repeated. The timed
 * layouts move on a round with each iteration, while the idle boxes stay at round 0 and so share
 * their pictures.
 */
#include "kxtek/ui/text/text_layer.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

#include "bench/support/allocations.h"
#include "bench/support/bare_free_type.h"
#include "engine/gl/batch.h"
#include "kxtek/ui/stage.h"
#include "kxtek/ui/text/simple_text_box.h"

namespace {

constexpr int kCharacters = 500;
constexpr int kDifferent = 250;
constexpr int kSize = 22;
const TextAttribute kStyle({1, 1, 1, 1}, kSize, "Arial", "", "", "");

/// Chinese characters that the rounds before didn't have, each twice.
KXString textOf(int round) {
    KXString text;
    for (int i = 0; i < kCharacters; ++i)
        text += static_cast<char32_t>(0x4E00 + (round * kDifferent + i * 7 % kDifferent) % 20000);
    return text;
}

/// A text is laid out in lines and all its characters get pictures.
void BM_TextOf500Characters(benchmark::State& state) {
    int round = 0;
    for (auto _ : state) {
        TextLayer layer(300, TEXT_ANCHOR_LEFT);
        layer.append(AttributedString(textOf(round++), kStyle));
        benchmark::DoNotOptimize(layer.getHeight());
    }
}
BENCHMARK(BM_TextOf500Characters)->Unit(benchmark::kMicrosecond)->UseRealTime();

void BM_TextOf500CharactersTypedSingly(benchmark::State& state) {
    int round = 0;
    for (auto _ : state) {
        TextLayer layer(300, TEXT_ANCHOR_LEFT);
        for (const char32_t character : textOf(round++)) layer.append(AttributedString(KXString(1, character), kStyle));
        benchmark::DoNotOptimize(layer.getHeight());
    }
}
BENCHMARK(BM_TextOf500CharactersTypedSingly)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// The yardstick: FreeType rasterises the same different characters once, and nothing is done with them.
void BM_BareFreeTypeFor500Characters(benchmark::State& state) {
    // Static because the library may call this function several times while it settles the number
    // of iterations.
    static const FT_Face face = openBareFace(kSize);
    int round = 0;
    for (auto _ : state) {
        const KXString text = textOf(round++);
        // The first 250 characters of a text are all different, the rest repeat them.
        for (int i = 0; i < kDifferent; ++i)
            FT_Load_Char(face, text[static_cast<std::size_t>(i)], FT_LOAD_RENDER | FT_LOAD_NO_BITMAP);
        benchmark::DoNotOptimize(face->glyph->bitmap.buffer);
    }
}
BENCHMARK(BM_BareFreeTypeFor500Characters)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// Ten boxes of text that nobody touches. Nothing may be allocated.
void BM_IdleFrameOfTenTexts(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    const auto stage = engine::Ref<UIStage>::adopt(new UIStage);
    stage->onEnter();
    std::size_t memory = 0;
    for (int i = 0; i < 10; ++i) {
        SimpleTextBox* const box = SimpleTextBox::node(300, 400);
        stage->addChild(box);
        // Box 0 has its text by now, so the growth from here on belongs to the texts of the nine
        // other boxes, 9 * 500 = 4500 characters.
        if (i == 1) memory = mallinfo2().uordblks;  // the first text pays for the pictures that all share
        box->appendText(AttributedString(textOf(0), kStyle));
    }
    state.counters["bytes a character"] = static_cast<double>(mallinfo2().uordblks - memory) / (9 * kCharacters);
    const auto draw = [&stage] {
        stage->visit();
        engine::Batch::flush();
    };
    // One frame goes ahead uncounted, so that work done only at the first drawing stays out of the
    // figures.
    draw();
    engine::Batch::resetCounts();
    // Read after the warm-up and right before the loop, since the counter only ever grows.
    const std::size_t before = allocations();
    for (auto _ : state) draw();
    const auto frames = static_cast<double>(state.iterations());
    state.counters["allocations"] = static_cast<double>(allocations() - before) / frames;
    state.counters["draw calls"] = engine::Batch::counts().calls / frames;
    stage->onExit();
}
BENCHMARK(BM_IdleFrameOfTenTexts)->Unit(benchmark::kMicrosecond)->UseRealTime();

}  // namespace
