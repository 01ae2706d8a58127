/*
 * Leads from the end of a fight to its result: a shade fades in, the outcome flashes at 0.7
 * seconds, and at 1 second showPvpDrop opens the fitting panel. mode_ decides first, then
 * KXWizardAfterBattle::isSuccessful, which must hold the outcome by then. This panel stays open
 * behind the result until watch_ finds that canClose has been granted.
 */
#include "Classes/towers/war_god/results/wizard_after_pvp.h"

#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/war_god/results/kx_wizard_after_battle.h"
#include "Classes/towers/war_god/results/kx_wizard_failed.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace {

const PanelOpener kAfterFightOpener{
    "WizardAfterPvp", [](const OpenerArgs& args) { return WizardAfterPvp::node(args[0], args[1], args[2], args[3]); }};

}  // namespace

bool WizardAfterPvp::init() {
    setHoldsGame(true);
    // Withdrawn before the watch starts, so that leave granted earlier cannot close this panel at
    // once.
    canClose = false;
    watch_.every(0, [this] { closeWhenAllowed(); });
    showShade();
    runAction(engine::sequence({engine::delay(0.7f), engine::callFunction([this] { showEffect(); }),
                                engine::delay(0.3f), engine::callFunction([this] { showPvpDrop(); })}));
    return true;
}

void WizardAfterPvp::showShade() {
    engine::Sprite* const shade = towers::loadPicture("zongmen1/mengban.png");
    if (!shade) return;
    const auto [width, height] = KXUIEditDecode::getRealUsedScreenSize();
    // The extra 1 makes the shade reach past the edges: a picture 96 wide on a screen of 960 is
    // scaled by 11, not 10.
    shade->setScaleX(width / shade->getContentSize().width + 1);
    shade->setScaleY(height / shade->getContentSize().height + 1);
    shade->setOpacity(0);
    shade->runAction(engine::fadeTo(0.4f, 255));
    addChild(Widget(shade).moveTo(width / 2, height / 2).node());
}

void WizardAfterPvp::showEffect() {
    const char* const outcome = KXWizardAfterBattle::isSuccessful ? "zhandoushengli" : "zhandoushibai";
    const engine::Size window = engine::Director::get().getWinSize();
    addChild(towers::makeFlash(mode_ == kBattlefield ? "jiesuan" : outcome, {window.width * 0.5f, window.height * 0.3f})
                 ->setIsShowEnd(true));
}

void WizardAfterPvp::showPvpDrop() const {
    if (mode_ == kBattlefield)
        openPanel("BigWorldEndUI", {place_, kills_, merit_});
    else if (KXWizardAfterBattle::isSuccessful)
        showPanel(KXWizardAfterBattle::node());
    else
        showPanel(KXWizardFailed::node());
}

void WizardAfterPvp::closeWhenAllowed() {
    // The watch asks again and again until leave is given; shade and flash are then removed before
    // the panel closes.
    if (!canClose.take()) return;
    removeAllChildren();
    setClosedEvent();
}
