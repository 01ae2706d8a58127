// The preview of a strengthening over 50 levels, beside 50 bare calls of its formula.

#include "Classes/equip/strengthen/prediction.h"

#include "Classes/ui/util/formulas.h"
#include "bench/classes/measured_game.h"
#include "engine/lua/lua_engine.h"

namespace {

Figures measurePrediction() {
    constexpr int kLevels = 50;
    const std::string formula = "get_max_exp_by_equip_pos";
    const auto bareCalls = [&] {
        for (int level = 0; level < kLevels; ++level)
            engine::LuaEngine::defaultEngine()->executeFunction_(formula, 1, level, -1);
    };
    sPartStrengthInfo weapon;
    weapon.part = 1;
    // Runs ahead of both timings, so its cost is in neither figure.
    runFormulas(kUpgradeFormulas);
    const auto preview = [&] { benchmark::DoNotOptimize(predictStrength(weapon, 1000000, kLevels)); };
    Figures figures;
    // One preview is set against one loop of 50 bare calls, for the levels 0 to 49. Each of the 20
    // rounds repeats either piece 100 times and takes the mean.
    compareWork(20, 100, preview, bareCalls).addTo(figures, "preview");
    return figures;
}

const MeasuredGame kMeasuredPrediction("strengthPreview", measurePrediction);

}  // namespace
