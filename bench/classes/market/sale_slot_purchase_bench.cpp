// A step of the slider of sale slots, which asks the script for the price, beside the bare call of that function.

#include "Classes/market/auction/sale_slot_purchase.h"

#include <ctime>

#include "bench/classes/measured_game.h"
#include "engine/lua/lua_engine.h"

namespace {

template <class Work>
double sliderMicroseconds(Work work) {
    constexpr int kTimes = 2000;
    const std::clock_t start = std::clock();
    for (int i = 0; i < kTimes; ++i) work(i);
    return static_cast<double>(std::clock() - start) * 1e6 / CLOCKS_PER_SEC / kTimes;
}

Figures measureSlotSlider() {
    SaleSlotPurchase* const panel = SaleSlotPurchase::node({.mostExtra = 6});
    showPanel(panel);
    const Widget area = panel->widgets()["dianjiquyu"];
    const auto drag = [area](int i) { area.drag({static_cast<float>(i % 300), 0}); };
    const auto call = [](int i) {
        engine::LuaEngine::defaultEngine()->executeFunction_("get_add_pickup_num_cost_bbtang", 0, i % 6, -1);
    };
    return {{"drag_step_us", sliderMicroseconds(drag)}, {"bare_call_us", sliderMicroseconds(call)}};
}

const MeasuredGame<measureSlotSlider> kSlotSliderGame("slot_slider");

void BM_SlotSlider(benchmark::State& state) { kSlotSliderGame.report(state); }
BENCHMARK(BM_SlotSlider)->Iterations(1);

}  // namespace
