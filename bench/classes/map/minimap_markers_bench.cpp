/*
 * Follows 200 units with the dots of the minimap and, for scale, makes a plain pass over a flat
 * array. A first update outside the timed loop puts the dots in place; from then on each iteration
 * moves every third unit and updates the markers. The benchmark fails if a dot is missing or if
 * the loop has allocated.
 */
#include "Classes/map/minimap_markers.h"

#include <benchmark/benchmark.h>

#include "Classes/store/entity_id.h"
#include "Classes/units/unit.h"
#include "bench/support/allocations.h"

// A frame of the minimap with 200 units, a third of which have moved, beside one pass over a flat array of their
// places.

namespace {

constexpr int kDots = 200;
// The indices 0, 3, 6 and so on up to 198 move, 67 of the 200.
constexpr int kWalkerEvery = 3;

void followMinimapUnits(benchmark::State& state) {
    const auto picture = engine::Ref<engine::Node>::adopt(new engine::Node);
    std::vector<engine::Ref<Unit>> units;
    for (u64 number = 0; number < kDots; ++number) {
        units.push_back(engine::Ref<Unit>::adopt(new Unit));
        units.back()->setUId(EntityId::createFromType(number % 4) + number);
    }
    MinimapMarkers markers;
    markers.updateAllUnitPos(*picture, units, nullptr);
    if (picture->getChildrenCount() != kDots) return state.SkipWithError("dots are missing");
    const std::size_t before = allocations();
    float step = 0;
    for (auto _ : state) {
        // A new value each time, so that the walkers really change place.
        ++step;
        for (int i = 0; i < kDots; i += kWalkerEvery) units[i]->setPosition(step, step);
        markers.updateAllUnitPos(*picture, units, nullptr);
    }
    if (allocations() != before) state.SkipWithError("it has allocated");
}
BENCHMARK(followMinimapUnits);

void followFlatUnits(benchmark::State& state) {
    struct Entry {
        engine::Point place, dot;
        bool visible = true, shown = true;
    };
    std::vector<Entry> entries(kDots);
    float step = 0;
    for (auto _ : state) {
        ++step;
        for (int i = 0; i < kDots; i += kWalkerEvery) entries[i].place = {step, step};
        for (Entry& entry : entries) {
            entry.shown = entry.visible;
            entry.dot = {entry.place.x / kMinimapScale, 300 - entry.place.y / kMinimapScale};
        }
        // Nothing reads the results, so without these two calls the compiler could drop the work.
        benchmark::DoNotOptimize(entries.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(followFlatUnits);

}  // namespace
