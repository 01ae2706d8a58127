/*
 * Slides a banner with the new floor down across the screen and then leaves the dungeon without
 * waiting for a tap. Two separate actions, one on the panel and one on the banner, are built from
 * the same three times, so both take 2.6 seconds.
 */
#include "Classes/towers/war_god/results/kx_wizard_sheng_ceng.h"

#include "Classes/dungeons/way_out.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/common/tower_rules.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace {

const PanelLayout kFloorUpLayout{"pelk_pata/ui_wushentashengceng.gui.xml", {"tongguanwenzi1", "tongguanceng10"}};

// Seconds of the banner's way over the screen.
constexpr float kComing = 0.5f;
constexpr float kStaying = 1.1f;
constexpr float kGoing = 1;

}  // namespace

bool KXWizardShengCeng::init() {
    if (!open(kFloorUpLayout)) return false;
    setHoldsGame(true);
    ui["taming10"].show();
    addDigits(ui["tongguanceng10"], towers::kFloorDigits, floor_);

    // Runs on the panel, so the hero leaves even if the layout has no banner.
    runAction(
        engine::sequence({engine::delay(kComing + kStaying + kGoing), engine::callFunction([this] { finishShow(); })}));
    if (const Widget banner = ui["tongguanwenzi1"]) {
        const engine::Point place = banner.position();
        const float height = banner.size().height;
        // Starts one banner height above the window, at 740 for a window of 640 and a banner of
        // 100, and later leaves to -100.
        banner.moveTo(place.x, engine::Director::get().getWinSize().height + height);
        banner.node()->runAction(engine::sequence(
            {engine::moveTo(kComing, place), engine::delay(kStaying), engine::moveTo(kGoing, {place.x, -height})}));
    }
    return true;
}

void KXWizardShengCeng::finishShow() { leaveDungeonNow(*this, /*showWaiting=*/false); }
