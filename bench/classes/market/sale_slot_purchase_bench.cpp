// A step of the slider of sale slots, which asks the script for the price, beside the bare call of that function.

#include "Classes/market/auction/sale_slot_purchase.h"

#include "bench/classes/measured_game.h"
#include "engine/lua/lua_engine.h"

namespace {

Figures measureSlotSlider() {
    SaleSlotPurchase* const panel = SaleSlotPurchase::node({.maxExtraSlots = 6});
    showPanel(panel);
    const Widget area = panel->widgets()["dianjiquyu"];
    int step = 0;
    const auto drag = [&] { area.drag({static_cast<float>(++step % 300), 0}); };
    const auto call = [&] {
        engine::LuaEngine::defaultEngine()->executeFunction_("get_add_pickup_num_cost_bbtang", 0, ++step % 6, -1);
    };
    Figures figures;
    compareWork(10, 600, drag, call).addTo(figures, "drag_step");
    return figures;
}

const MeasuredGame kSlotSliderGame("slotSlider", measureSlotSlider);

}  // namespace
