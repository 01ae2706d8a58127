/*
 * Measures what markup costs in a long chat: building it, drawing it with its links, and parsing
 * one very long description. Building and drawing each have a yardstick that uses the text layer
 * without the markup or the links. The nodes are made under an autorelease pool, either one for
 * each round, where making them is measured, or one for the whole benchmark, where only drawing
 * is.
 */
#include <benchmark/benchmark.h>

#include "Classes/ui/kit/text.h"
#include "Classes/ui/text/text_show_parse.h"
#include "bench/support/allocations.h"
#include "engine/gl/batch.h"
#include "kxtek/graphics/graphics.h"

// A long chat: 100 lines of markup, each with a link.

namespace {

constexpr int kLines = 100;
constexpr const char* kLine =
    "<a color='ffe0d8c7'><l link='ird=12|' color='ff34c1e9'>[Lin]</l><f>: the old well burns again "
    "tonight</f><br/></a>";

// The caller must have a pool open for as long as it uses the result. The markup is parsed anew
// for each of the 100 lines, so that work is part of what addMarkupLines measures.
KXTextShow* chat() {
    KXTextShow* const text = KXTextShow::node(600, 0, {0, 0, 0, 1});
    for (int i = 0; i < kLines; ++i) text->addText(markup(kLine));
    return text;
}

void addMarkupLines(benchmark::State& state) {
    for (auto _ : state) {
        const engine::AutoreleasePool frame;
        benchmark::DoNotOptimize(chat());
    }
}
BENCHMARK(addMarkupLines)->Unit(benchmark::kMicrosecond);

/// The yardstick: the same characters laid out without markup.
void addPlainLines(benchmark::State& state) {
    // Spells out what kLine shows, with a line break in place of its last tag. It is made once
    // before the loop, so the rounds measure the layout alone.
    const AttributedString line(U"[Lin]: the old well burns again tonight\n",
                                {{1, 1, 1, 1}, 22, "Helvetica-Bold", "", "", ""});
    for (auto _ : state) {
        TextLayer layer(600, TEXT_ANCHOR_LEFT);
        for (int i = 0; i < kLines; ++i) layer.append(line);
        benchmark::DoNotOptimize(layer.getHeight());
    }
}
BENCHMARK(addPlainLines)->Unit(benchmark::kMicrosecond);

/// Nothing may be allocated.
void drawLinks(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    KXTextShow* const text = chat();
    const auto draw = [text] {
        text->visit();
        engine::Batch::flush();
    };
    // Draws once before counting, so that whatever the first frame has to set up is not held
    // against the later ones.
    draw();
    const std::size_t before = allocations();
    for (auto _ : state) draw();
    state.counters["allocations"] =
        static_cast<double>(allocations() - before) / static_cast<double>(state.iterations());
}
BENCHMARK(drawLinks)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// The yardstick: the text alone.
void drawTextOfLinks(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    // The layer belongs to the text, which is not held here, so the pool must stay open until the
    // loop is done.
    const TextLayer* const layer = chat()->getLayer();
    for (auto _ : state) {
        layer->render(KXGraphics::getInstance(), 0, 0);
        engine::Batch::flush();
    }
}
BENCHMARK(drawTextOfLinks)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// As long as a packet can make it.
void parseDescription(benchmark::State& state) {
    // One piece has 57 characters, so 1053 of them are joined, 60,021 characters in all. Each
    // nests an id tag in a colour tag.
    std::string description;
    while (description.size() < 60'000) description += "Burns <color=0xE2452F|twice <id=12|as hot> at night>.<br>";
    for (auto _ : state) {
        const engine::AutoreleasePool frame;
        TextShowParse::node(600, 0, {0, 0, 0, 1})->parseTxt(description, 0xE0D8C7);
    }
}
BENCHMARK(parseDescription)->Unit(benchmark::kMillisecond);

}  // namespace
