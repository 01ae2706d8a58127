/*
 * Presents a won match in three beats, at 1.7, 3.4 and 5.1 seconds: the experience, the first
 * reward, then the way on. The figures come from WizardProgress and from the static fields of the
 * class, which are not tied to one screen and last until the destructor or the next login resets
 * them. At the end goOn picks what follows from floorRaised_ and isFirstWin.
 */
#include "Classes/towers/war_god/results/kx_wizard_after_battle.h"

#include "Classes/dungeons/way_out.h"
#include "Classes/store/lasting.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/war_god/results/kx_wizard_first_win.h"
#include "Classes/towers/war_god/results/kx_wizard_sheng_ceng.h"

namespace {

const PanelLayout kVictoryLayout{"pelk_pata/ui_wushentashengli.gui.xml",
                                 {"jingyan1", "jingyanshuliang", "shuliang", "jiangliditu", "wenzitishi"}};
constexpr float kVictoryBeat = 1.7f;
enum PrizeTag { kPrizeFrameTag = 1, kPrizeIconTag };

// Resets isInMijing and fightTime too, which the destructor leaves alone.
const ForgottenWith kFightLifetime{Lifetime::Login, [] {
                                       KXWizardAfterBattle::reward_v.clear();
                                       KXWizardAfterBattle::isSuccessful = true;
                                       KXWizardAfterBattle::isFirstWin = KXWizardAfterBattle::isInMijing = false;
                                       KXWizardAfterBattle::fightTime = 0;
                                   }};

}  // namespace

KXWizardAfterBattle::~KXWizardAfterBattle() {
    isSuccessful = true;
    isFirstWin = false;
    reward_v.clear();
}

bool KXWizardAfterBattle::init() {
    if (!openResult(kVictoryLayout, "jingyan1")) return false;
    // Noted at the start, because counting the experience can move exLevel up to nowLevel.
    floorRaised_ = WizardProgress::nowLevel > WizardProgress::exLevel;
    ui["jingyanshuliang"].setText(s64{WizardProgress::nowjifen} - WizardProgress::exjifen);
    at(kVictoryBeat, [this] { showJingyan(); });
    at(2 * kVictoryBeat, [this] { showJiangli(); });
    at(3 * kVictoryBeat, [this] { showLeave(); });
    return true;
}

void KXWizardAfterBattle::showJingyan() {
    // Held at 0 or more, so that a negative change reads +0 and not a plus before a minus.
    ui["shuliang"].setText("+" + std::to_string(std::max<s64>(WizardProgress::experienceChange(), 0)));
    runBar(WizardProgress::kUp);
}

void KXWizardAfterBattle::showJiangli() const {
    const Widget base = ui["jiangliditu"].show();
    if (reward_v.empty()) return;
    const dropItem& prize = reward_v.front();
    ui["daojushuliang"].setText(prize.num);
    ui["daojumingcheng"].setText(prize.name);
    towers::fadeInPicture(base, towers::qualityFrameFile(prize.quality), kPrizeFrameTag, 0.1f, 1);
    towers::fadeInPicture(base, towers::iconFile(prize.icon), kPrizeIconTag, 0.1f, 1);
}

void KXWizardAfterBattle::goOn() {
    if (!floorRaised_) return leaveDungeonNow(*this);
    // isFirstWin must be read before this panel closes, as the destructor resets it.
    if (isFirstWin)
        showPanel(KXWizardFirstWin::node());
    else
        showPanel(KXWizardShengCeng::node(WizardProgress::nowLevel));
    Panel::setClosedEvent();
}
