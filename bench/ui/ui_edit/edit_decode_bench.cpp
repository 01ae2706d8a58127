/*
 * Times KXUIEditDecode as it opens a large panel with a new loader and with a warm one, and as it
 * copies rows, beside TinyXML parsing the same text. The first two share openAndClose(), whose
 * pool ends within the timed loop, so closing counts as well.
 */
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

#include <benchmark/benchmark.h>
#include <tinyxml.h>

#include "bench/ui/ui_edit/panel_file.h"

// Opening a surface of 300 widgets, beside a parse of its file.

namespace {

void openAndClose(benchmark::State& state, KXUIEditDecode& loader) {
    const engine::AutoreleasePool pool;
    const TopUIEditNode* const surface = loader.createFromFile(panelFile());
    if (!surface || surface->getNodeMap().size() < 20) state.SkipWithError("the panel lacks its widgets");
}

void BM_OpenSurfaceFirst(benchmark::State& state) {
    // Writes the files now, so that the first iteration doesn't pay for them.
    panelFile();
    for (auto _ : state) {
        KXUIEditDecode loader("pelkui", nullptr);
        openAndClose(state, loader);
    }
}
BENCHMARK(BM_OpenSurfaceFirst)->Unit(benchmark::kMicrosecond);

/// As the game opens panels: pictures stay until memory runs short.
void BM_OpenSurfaceFromCache(benchmark::State& state) {
    KXUIEditDecode loader("pelkui", nullptr);
    loader.setAutoReleseRes(false);
    // One opening ahead of the loop fills the loader's cache.
    openAndClose(state, loader);
    for (auto _ : state) openAndClose(state, loader);
}
BENCHMARK(BM_OpenSurfaceFromCache)->Unit(benchmark::kMicrosecond);

void BM_CopyRowsOfSurface(benchmark::State& state) {
    KXUIEditDecode loader("pelkui", nullptr);
    // Keeps the surface alive for the whole run, while the inner pool drops the copies after each
    // iteration.
    const engine::AutoreleasePool outer;
    TopUIEditNode* const surface = loader.createFromFile("res://pelk_gallery/ui_list.gui.xml");
    for (auto _ : state) {
        const engine::AutoreleasePool pool;
        if (loader.copyWithSurfaceMulti(surface, "row", 100).size() != 100) state.SkipWithError("rows are missing");
    }
}
BENCHMARK(BM_CopyRowsOfSurface)->Unit(benchmark::kMicrosecond);

/// The yardstick: nothing is built.
void BM_TinyXMLParsesTheSurfacesFile(benchmark::State& state) {
    for (auto _ : state) {
        TiXmlDocument document;
        // Parses from memory, so no file access is in this figure.
        document.Parse(largePanel().c_str());
        benchmark::DoNotOptimize(document.RootElement());
    }
}
BENCHMARK(BM_TinyXMLParsesTheSurfacesFile)->Unit(benchmark::kMicrosecond);

}  // namespace
