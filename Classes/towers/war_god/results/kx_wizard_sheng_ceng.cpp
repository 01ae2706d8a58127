#include "Classes/towers/war_god/results/kx_wizard_sheng_ceng.h"

#include "Classes/dungeons/way_out.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/common/tower_rules.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace {

const PanelLayout kFloorUpLayout{"pelk_pata/ui_wushentashengceng.gui.xml", {"tongguanwenzi1", "tongguanceng10"}};

}  // namespace

bool KXWizardShengCeng::init() {
    if (!open(kFloorUpLayout)) return false;
    ui["taming10"].show();
    towers::addDigits(ui["tongguanceng10"], towers::kFloorDigits, floor_);

    const Widget banner = ui["tongguanwenzi1"];
    const engine::Point place = banner.position();
    const float height = banner.size().height;
    banner.moveTo(place.x, engine::Director::get().getWinSize().height + height);
    banner.node()->runAction(
        engine::sequence({engine::moveTo(0.5f, place), engine::delay(1.1f), engine::moveTo(1, {place.x, -height}),
                          engine::callFunction([this] { finishShow(); })}));
    return true;
}

void KXWizardShengCeng::finishShow() {
    leaveDungeonNow(/*showWaiting=*/false);
    setClosedEvent();
}
