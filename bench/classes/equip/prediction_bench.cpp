// The preview of a strengthening over 50 levels, beside 50 bare calls of its formula.

#include "Classes/equip/strengthen/prediction.h"

#include "Classes/ui/util/formulas.h"
#include "bench/classes/measured_game.h"
#include "engine/lua/lua_engine.h"

namespace {

Figures measurePrediction() {
    constexpr int kLevels = 50, kRounds = 2000;
    const auto each = [](auto work) {
        return microsecondsOf([&] {
                   for (int round = 0; round < kRounds; ++round) work();
               }) /
               kRounds;
    };
    const std::string formula = "get_max_exp_by_equip_pos";
    const auto bareCalls = [&] {
        for (int level = 0; level < kLevels; ++level)
            engine::LuaEngine::defaultEngine()->executeFunction_(formula, 1, level, -1);
    };
    sPartStrengthInfo weapon;
    weapon.part = 1;
    runFormulas(kUpgradeFormulas);
    return {{"bare_calls_us", each(bareCalls)},
            {"preview_us", each([&] { benchmark::DoNotOptimize(predictStrength(weapon, 1000000, kLevels)); })}};
}

const MeasuredGame<measurePrediction> kMeasuredPrediction("prediction");

void BM_StrengthPreview(benchmark::State& state) { kMeasuredPrediction.report(state); }
BENCHMARK(BM_StrengthPreview)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
