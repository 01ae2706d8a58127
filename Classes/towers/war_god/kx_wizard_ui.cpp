/*
 * Drives the war-god tower's main screen. Opening it asks the server for the player's standing;
 * readStanding turns the reply into floor, experience and points, keeps the counts that the
 * buttons check, and refreshes the view. From there the player either fights the floor's monster
 * or looks for an opponent, for which he needs a match left and can buy more. Checks made here
 * only spare the server a useless request, and its replies set the counts anew. Side panels such
 * as the ranking and the shop open from their buttons.
 */
#include "Classes/towers/war_god/kx_wizard_ui.h"

#include <ctime>

#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/common/floor_stack.h"
#include "Classes/towers/common/tower_rules.h"
#include "Classes/towers/ling_long_friend_buff.h"
#include "Classes/towers/war_god/kx_wizard_activity.h"
#include "Classes/towers/war_god/kx_wizard_dialy_reward.h"
#include "Classes/towers/war_god/kx_wizard_get_int.h"
#include "Classes/towers/war_god/kx_wizard_help_ui.h"
#include "Classes/towers/war_god/kx_wizard_match_ui.h"
#include "Classes/towers/war_god/kx_wizard_rank_ui.h"
#include "Classes/towers/war_god/kx_wizard_shop_ui.h"
#include "Classes/ui/panel/openers.h"
#include "engine/base/clock.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kWizardLayout{"pelk_pata/ui_wushentaxin.gui.xml",
                                {"shouyediceng", "diceng1000", "tuodpngdi1", "juticengshu", "wanjiajiemian", "jingyan1",
                                 "lijijinruanniu", "pipeiduishou100"}};
const PanelOpener kWizardOpener{"KXWizardUI", [](const OpenerArgs&) { return KXWizardUI::node(); }};

constexpr u16 kMatchBought = 0x4D15;
constexpr int kLastLevelWithoutPrompt = 45;
constexpr towers::Number kFightPricePerLevel{{35, 17}};
constexpr towers::Number kMatchPrice{{35, 32}};
constexpr towers::Number kLastMatchLevel{{35, 65}};
constexpr TextId kLacksMoneyForFight{35, 5};
constexpr TextId kNoMatchesLeft{35, 31};
constexpr TextId kNoPurchasesLeft{35, 33};
constexpr TextId kPurchaseFailed{35, 34};
constexpr TextId kTooHighForMatches{35, 62};

bool isActivityHour() {
    // The hour is taken in the device's time zone, so the button shows from 12:00 to 12:59 and
    // from 18:00 to 18:59 local time.
    const std::time_t now = engine::clock::wallSeconds();
    std::tm local{};
    localtime_r(&now, &local);
    return local.tm_hour == 12 || local.tm_hour == 18;
}

/// Warns when he has.
bool heroOutgrewMatches() {
    // The last level itself may still play: with a limit of 60, level 60 passes and 61 is warned.
    if (store().level <= kLastMatchLevel()) return false;
    warn(kTooHighForMatches);
    return true;
}

}  // namespace

// The price grows with the hero: at 100 per level, level 30 pays 3000.
int KXWizardUI::fightPrice() { return store().level * kFightPricePerLevel(); }

// A pending change of experience must not outlive the screen that would show it.
KXWizardUI::~KXWizardUI() { hastoChangeExp = false; }

bool KXWizardUI::init() {
    if (!openFullScreen(kWizardLayout)) return false;
    bringOwnBackdrop();
    setGrowing();
    onTap({{"lijijinruanniu", &KXWizardUI::fight},
           {"pipeiduishou100",
            [this] {
                if (!towers::heroIsBusy()) startWatching();
            }},
           {"gmcishu", &KXWizardUI::buyMatch},
           {"paihangbang", [] { showPanel(KXWizardRankUI::node()); }},
           {"jifenshangdian", [] { showPanel(KXWizardShopUI::node()); }},
           {"meirijiangli", [this] { showPanel(KXWizardDialyReward::node(dailyRewardFloor_)); }},
           {"huodongxianshi", [] { showPanel(KXWizardActivity::node()); }},
           {"haiyoubaff2", [] { showPanel(LingLongFriendBuff::node(towers::kWarGod)); }},
           {"bangzhu", [] { showPanel(KXWizardHelpUI::node()); }}});
    // Handlers come before the request below, so that the standing can't arrive without one.
    onReply({{WizardStanding::kCode, &KXWizardUI::readStanding},
             {kMatchBought, &KXWizardUI::readBoughtMatch},
             {kEntryWarning, &KXWizardUI::endWaits}});
    request(WizardStanding::kCode, KXSenderHandler::reqGetWizardPveInfo);

    // Hidden until readStanding knows whether today's reward is still to be had.
    hideDailyReward();
    ui["huodongxianshi"].show(isActivityHour());
    ui["gmcishujiage"].setText(kMatchPrice.text);
    spreadOverScreen();
    expBar_.attach(ui["jingyan1"]);
    addBackground();
    // Checked every second, so the button comes and goes with the hour while the screen stays
    // open.
    seconds_.every(1, [this] { ui["huodongxianshi"].show(isActivityHour()); });
    return true;
}

void KXWizardUI::spreadOverScreen() const {
    // The left group moves by the overhang and the right group by its opposite, so both keep to
    // their edges of the screen.
    const float overhang = pagerOverhang(ui["shouyediceng"]);
    for (const char* name : {"tuodpngdi1", "tadingtupian", "taditupian"}) shiftSideways(ui[name], overhang);
    for (const char* name : {"jiemianyouce", "huodongxianshi"}) shiftSideways(ui[name], -overhang);

    const auto putAt = [this](const char* name, float x) { ui[name].moveTo(x, ui[name].position().y); };
    const auto rightOf = [this](const char* name) { return ui[name].position().x + ui[name].size().width; };
    // Each button is placed by the one before it, so the order matters. With tadingtupian at 100
    // and 50 wide, paihangbang goes to 160; if that is 40 wide, jifenshangdian goes to 200.
    putAt("paihangbang", rightOf("tadingtupian") + 10);
    putAt("jifenshangdian", rightOf("paihangbang"));
    putAt("meirijiangli", rightOf("jifenshangdian") + 10);
    // This reads the position of jiemianyouce after it was shifted above.
    putAt("bangzhu", ui["jiemianyouce"].position().x - ui["bangzhu"].size().width);
}

// ---- What the server says ----

void KXWizardUI::readStanding(NetDataPackage* package) {
    WizardStanding standing;
    standing.read(package);
    // A broken package changes neither the shared progress nor the counts.
    if (package->failed()) return;
    // The floor comes first, because the experience within it is worked out from nowLevel.
    nowLevel = floorAfter(standing.floorsCleared);
    nowExp = experienceWithin(nowLevel, standing.experience);
    nowjifen = static_cast<int>(standing.points);
    buff_cd = CoolDown::told(standing.buffCoolDown);
    matchCount_ = standing.matchCount;
    buyCount_ = standing.buyCount;
    dailyRewardFloor_ = standing.dailyRewardFloor;
    ui["meirijiangli"].show(standing.dailyRewardTaken == 0);
    updateAfterReceived();
}

void KXWizardUI::readBoughtMatch(NetDataPackage* package) {
    if (package->popAnByte() != 1) return warn(kPurchaseFailed);
    buyCount_ = package->popAnByte();
    // The reply brings only the purchases left, so the match that was bought is added here.
    ui["pipeicishu1002"].setText(++matchCount_);
    // The bought match is put to use at once: the search begins without another tap.
    startWatching();
}

/// The world shows what the server warns of.
void KXWizardUI::endWaits() {
    // When the server answers with a warning, the awaited replies may not come, so their waits are
    // ended here.
    requests.stopWaiting(WizardStanding::kCode);
    requests.stopWaiting(kMatchBought);
}

void KXWizardUI::showMatchFought() {
    // Noted before the view is refreshed, so that a match which changed level or experience counts
    // as a step still to be shown.
    if (exExp != nowExp || exLevel != nowLevel) hastoChangeExp = true;
    // Kept from falling below 0, even if the count was already used up.
    matchCount_ = std::max(matchCount_ - 1, 0);
    ui["pipeicishu1002"].setText(matchCount_);
    updateAfterReceived();
}

// ---- What the player asks for ----

void KXWizardUI::fight() {
    if (towers::heroIsBusy() || towers::heroIsInDungeon()) return;
    // Above level 45 a prompt takes over, with its own check of diamonds; the check of money below
    // is for level 45 and lower.
    if (store().level > kLastLevelWithoutPrompt) return showjrInfo();
    if (s64{store().money} < fightPrice()) return warn(kLacksMoneyForFight);
    // Either of the two codes ends the wait: the warning or the chosen sides.
    request({kEntryWarning, towers::kSidesChosen}, KXSenderHandler::reqWizardFight);  // or the map changes
}

void KXWizardUI::showjrInfo() const { showPanel(KXWizardGetInt::node(nowLevel, fightPrice())); }

void KXWizardUI::buyMatch() {
    // The reasons that no payment could cure come first, and the diamonds last.
    if (buyCount_ <= 0) return warn(kNoPurchasesLeft);
    if (heroOutgrewMatches()) return;
    if (s64{store().diamond} < kMatchPrice()) return warn(towers::kLacksDiamonds);
    request(kMatchBought, KXSenderHandler::reqBuyWizardWatchTime);
}

void KXWizardUI::startWatching() {
    // A match already searched for or confirmed is only shown again. The level and the matches
    // left are checked just for a new one, so a running match can be reopened even when the count
    // is 0.
    if (!store().wizardMatching && !store().wizardMatched) {
        if (heroOutgrewMatches()) return;
        if (matchCount_ < 1) return warn(kNoMatchesLeft);
        KXWizardMatchUI::beginSearch();
    }
    showPanel(KXWizardMatchUI::node());
}
