/*
 * Presents a lost fight: the lost experience at 0.9 seconds with a bar running down, the way out
 * at 2.4. On a floor that needs no experience the bar is left out.
 */
#include "Classes/towers/war_god/results/kx_wizard_failed.h"

namespace {

const PanelLayout kDefeatLayout{"pelk_pata/ui_wushentashibai.gui.xml", {"jingyandi10", "toumingdi1", "wenzitishi"}};

}  // namespace

bool KXWizardFailed::init() {
    if (!openResult(kDefeatLayout, "jingyandi10")) return false;
    ui.hideAll({"toumingdi1", "jingyandi10", "wenzitishi"});
    at(0.9f, [this] { showJingyan(); });
    at(2.4f, [this] { showLeave(); });
    return true;
}

void KXWizardFailed::showJingyan() {
    const bool isGuarded = WizardProgress::need(WizardProgress::nowLevel) == 0;  // there is no experience to lose
    if (isGuarded) return allowLeaving();
    // A change of -30 reads -30; a gain is held at -0.
    ui["shibaijifen"].setText("-" + std::to_string(std::max<s64>(-WizardProgress::experienceChange(), 0)));
    ui.showAll({"toumingdi1", "jingyandi10"});
    runBar(WizardProgress::kDown, [this] { allowLeaving(); });
}
