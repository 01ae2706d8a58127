/*
 * Shows the rewards for first reaching floor nowLevel, with two parts sliding in and a burst of
 * stars once they are in place. The floor comes from WizardProgress and the items from
 * WizardConfig. Closing the panel also takes the hero out of the dungeon.
 */
#include "Classes/towers/war_god/results/kx_wizard_first_win.h"

#include "Classes/dungeons/way_out.h"
#include "Classes/items/item_slots.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/war_god/wizard_config.h"
#include "Classes/towers/war_god/wizard_progress.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/run/action.h"
#include "kxtek/resource/resource_manager.h"

namespace {

const PanelLayout kFirstWinLayout{"pelk_pata/ui_wushentashoutong.gui.xml",
                                  {"tongguanwenzi1", "shoutongdi1", "tongguanceng10", "kuang1", "lingqujiangli1"}};
constexpr float kSlideTime = 0.15f;
constexpr int kLastSlot = 7;  // the sixth item's, as the sixth slot takes none

// The effect ends its own life after one play, so nothing here keeps hold of it. One that cannot
// be created is skipped and the panel goes on without it.
void playOnce(engine::Node& stage, const std::string& name, const engine::Point& at, float scale) {
    SimpleAnimat* const effect =
        SimpleAnimat::createFromPathAndSrcId(YQResourceManager::getInstance(), uiEffectFile(name), name);
    if (!effect) return;
    effect->play(/*restart=*/false);
    effect->setLifeEndWithPlayEnd(true);
    effect->setScale(scale);
    effect->setPosition(at);
    stage.addChild(effect);
}

}  // namespace

bool KXWizardFirstWin::init() {
    if (!open(kFirstWinLayout)) return false;
    setHoldsGame(true);
    // The pointers name Panel's method, but the call is virtual and so reaches the override that
    // leaves the dungeon. Sharing does not close this panel.
    onTap({{"guanbianniu1", &Panel::setClosedEvent},
           {"lingqujiangli1", &Panel::setClosedEvent},
           {"fenxiang1", [] { openPanel("KXTwoDCode"); }}});
    showItem();
    towers::slideIn(ui["tongguanwenzi1"], -ui["tongguanwenzi1"].size().width, kSlideTime);
    towers::slideIn(ui["shoutongdi1"], KXUIEditDecode::getRealUsedScreenSize().width, kSlideTime);
    runAction(engine::sequence({engine::delay(kSlideTime + 0.05f), engine::callFunction([this] { showEffect(); })}));
    return true;
}

void KXWizardFirstWin::showItem() const {
    ui["taming10"].show();
    addDigits(ui["tongguanceng10"], towers::kFloorDigits, WizardProgress::nowLevel);
    // The list starts at the first floor after the guarded ones: if the last of those is 10, floor
    // 11 has index 0. Without an entry the floor number still shows, but no prizes.
    const firstWin* const rewards =
        WizardConfig::getInstance(/*clear=*/false)
            ->getshoutong(WizardProgress::nowLevel - WizardProgress::kLastGuardedFloor() - 1);
    if (!rewards) return;
    int number = 0;
    for (const dropItem& item : rewards->items) {
        const int slot = ++number == kLastSlot - 1 ? kLastSlot : number;
        towers::showPrize(ui.at("kuang", slot), {static_cast<u64>(item.id), item.icon, item.num, item.quality});
    }
}

void KXWizardFirstWin::showEffect() {
    const auto [width, height] = KXUIEditDecode::getRealUsedScreenSize();
    // On a screen 960 wide the stars stand at 180, 330, 480, 630 and 780, the middle one half as
    // large again.
    for (const float aside : {-300.0f, -150.0f, 0.0f, 150.0f, 300.0f})
        playOnce(*this, "tower_complete_star", {width / 2 + aside, height / 2 - 30}, aside == 0 ? 1.5f : 1);
    playOnce(*this, "tower_complete_glow", {width / 2, height / 2 - 150}, 1.6f);
}

void KXWizardFirstWin::setClosedEvent() { leaveDungeonNow(*this); }
