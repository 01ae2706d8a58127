/*
 * Runs the search for an opponent and shows it. The match flags, times and sides live in the
 * store, so static functions can begin or cancel a match with no panel open. While open, the panel
 * polls that state on a timer: it keeps the clock running, and draws the opponent once reFrashPan
 * says that the sides have come. Cancelling resets the store, but closing alone does not.
 */
#include "Classes/towers/war_god/kx_wizard_match_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/war_god/wizard_progress.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/figures/figure_stage.h"
#include "Classes/units/figures/player_show_sprite.h"
#include "Classes/units/figures/role_show.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_tools.h"
#include "engine/base/clock.h"

namespace {

const PanelLayout kMatchLayout{"pelk_pata/ui_wushentadanrenpipei.gui.xml",
                               {"daojishi1", "avatar1", "avatar2", "guanbi1", "quxiaopipei1"}};
const PanelOpener kMatchOpener{"KXWizardMatchUI", [](const OpenerArgs&) { return KXWizardMatchUI::node(); }};
// Lets the world ask for the panel and cancel a match without depending on this class.
const HookFilling kMatchOpenHook{worldHooks::isWizardMatchOpen,
                                 [] { return KXWizardMatchUI::getInstance() != nullptr; }};
const HookFilling kMatchCancelHook{worldHooks::wizardMatchCancel, KXWizardMatchUI::wizardMatchCancel};

constexpr TextId kMatchConfirmed{35, 8};
constexpr TextId kLostOnFloor{35, 49};
constexpr TextId kLostAFloor{35, 50};
constexpr TextId kWonOnFloor{35, 51};
constexpr TextId kWonAFloor{35, 52};
constexpr TextId kSearchGivenUp{35, 55};
constexpr TextId kFightBeginsIn{35, 57};
enum FigureSlot { kWeaponSlot = 1, kFashionSlot = 15 };
constexpr float kFighterScale = 0.8f;
constexpr float kFighterRaised = 40;

void startSearchClock() {
    store().wizardMatchStart = static_cast<u32>(engine::clock::wallSeconds());
    store().wizardMatching = true;
}

void forgetOpponent() {
    // The flag goes together with the sides, or an open panel would look for an opponent in stale
    // data.
    WizardWatchInfo::reFrashPan = false;
    store().wizardWatchInfo = {};
}

/// Null when his side is empty.
const player_Info* chosenOpponent() {
    const WizardWatchInfo& sides = store().wizardWatchInfo;
    // The hero can be on either side. If the second side starts with his own id, the opponent is
    // the front of the first; otherwise, the front of the second.
    const bool heroIsSecond = !sides.secondSide.empty() && sides.secondSide.front().roleId == ownRoleId();
    const std::vector<player_Info>& side = heroIsSecond ? sides.firstSide : sides.secondSide;
    return side.empty() ? nullptr : &side.front();
}

void showFighter(Widget ui, int side, const std::string& name, int level, u32 power) {
    ui.at("name", side).setText(name);
    ui.at("dengji", side).setText(level);
    ui.at("zhandoulixin", side).setText(power);
}

}  // namespace

// ---- The match ----

void KXWizardMatchUI::beginSearch() {
    // The old opponent and clock are replaced before the request goes out, so nothing of them can
    // mix with the new search.
    forgetOpponent();
    startSearchClock();
    KXSenderHandler::reqWizardFight();
}

void KXWizardMatchUI::wizardMatchCancel() {
    UserData& match = store();
    // The server is told only if a match is under way. The flags must be read here, before the
    // next lines clear them.
    if (match.wizardMatched || match.wizardMatching) KXSenderHandler::reqWizardPkCancel();
    match.wizardMatched = match.wizardMatching = false;
    match.wizardMatchStart = match.wizardMatchEnd = 0;
    forgetOpponent();
}

void KXWizardMatchUI::endFailedSearch() {
    wizardMatchCancel();
    warn(kSearchGivenUp);
    if (KXWizardMatchUI* const panel = getInstance()) panel->closeAtOnce();
}

Text KXWizardMatchUI::getCancelResultInfo(bool won, const std::string& itemName, int itemCount) {
    WizardWatchInfo::reFrashPan = false;
    const int floor = WizardProgress::nowLevel;
    // Equal levels mean that the match left the player on the same floor; otherwise the text names
    // the new one too.
    const bool sameFloor = floor == WizardProgress::exLevel;
    const auto gain = static_cast<int>(WizardProgress::experienceChange());
    // The texts for a loss take the amount as a positive number: a change of -30 is passed as 30.
    if (!won) return sameFloor ? kLostOnFloor(-gain) : kLostAFloor(-gain, floor);
    // Points of 150 now and 120 before give 30. The subtraction is done in 64 bits, so it can't
    // overflow.
    const auto points = static_cast<int>(s64{WizardProgress::nowjifen} - WizardProgress::exjifen);
    return sameFloor ? kWonOnFloor(points, gain, itemName, itemCount)
                     : kWonAFloor(points, gain, itemName, itemCount, floor);
}

std::string KXWizardMatchUI::timeToString(s64 seconds) { return fullClockText(seconds); }

// ---- The panel ----

bool KXWizardMatchUI::init() {
    if (!openWindow(kMatchLayout)) return false;
    onTap({{"guanbi1", &KXWizardMatchUI::closeAtOnce}, {"quxiaopipei1", [this] {
                                                            wizardMatchCancel();
                                                            closeAtOnce();
                                                        }}});
    // When opened with no match in the store, the panel starts the clock itself; a search already
    // running keeps its start time.
    if (!store().wizardMatching && !store().wizardMatched) startSearchClock();
    showHero();
    ui["avatar2"].playUiEffect("pipeizhong", /*loop=*/true);
    // Shown once here, so that the clock isn't blank until the timer first runs.
    showTime();
    watch_.every(0, [this] { followMatch(); });
    return true;
}

void KXWizardMatchUI::showHero() const {
    showFighter(ui, 1, store().name, store().level, store().fightPower);
    const User* const hero = running::hero();
    if (!hero) return;
    // A copy is taken because the hero's own sprite is still in use in the world.
    RoleShow* const figure = RoleShow::createRoleShowBySprite(hero->getPlayerSprite(), /*copy=*/true, RoleShow::Live);
    figure->setScale(kFighterScale);
    putOnStageInHalo(ui["avatar1"], figure, kFighterRaised);
}

void KXWizardMatchUI::followMatch() {
    showTime();
    // Once the opponent is drawn, only the clock needs following.
    if (competitorShown_ || !WizardWatchInfo::reFrashPan) return;
    const player_Info* const opponent = chosenOpponent();
    // With an empty side this stays false, and the next run tries again.
    competitorShown_ = opponent;
    if (opponent) gotCompetitor(*opponent);
}

/// How long the search has run, or how long it is until the fight.
void KXWizardMatchUI::showTime() {
    const UserData& match = store();
    if (!match.wizardMatching && !match.wizardMatched) return;
    const s64 now = engine::clock::wallSeconds();
    // A search counts up: begun at 100, it shows 65 seconds at 165. A confirmed match counts down:
    // ending at 1000, it shows 5 at 995.
    const s64 seconds = match.wizardMatched ? match.wizardMatchEnd - now : now - match.wizardMatchStart;
    // Past the end the difference is negative and the last text stays. An unchanged second is
    // skipped, as this runs far more often than the text changes.
    if (seconds < 0 || seconds == shownSeconds_) return;
    shownSeconds_ = seconds;
    ui["daojishi1"].setText(timeToString(seconds));
}

void KXWizardMatchUI::gotCompetitor(const player_Info& opponent) const {
    PlayerShowSprite* const sprite = PlayerShowSprite::initPlayerSprite(opponent.gender);
    sprite->setIsUser(false);
    // The sprite was made just for this figure, so no copy is needed.
    RoleShow* const figure = RoleShow::createRoleShowBySprite(sprite, /*copy=*/false, RoleShow::Live);
    figure->changeDir(RoleShow::kFrontLeft);  // towards the hero
    figure->setWeaponType(opponent.weaponType);
    // An appearance of 0 means that there is nothing to put in the fashion slot.
    if (opponent.appearanceB != 0) figure->changeEquip(kFashionSlot, opponent.appearanceB);
    figure->changeEquip(kWeaponSlot, opponent.appearanceA + 1);
    figure->setScale(kFighterScale);
    // The looping search effect has been playing in avatar2 and must make way for the figure.
    putOnStage(ui["avatar2"].clear(), figure, kFighterRaised);
    showFighter(ui, 2, opponent.name, opponent.level, opponent.fightPower);
    ui["shijian1"].setText(kFightBeginsIn);
}

void KXWizardMatchUI::showIsInto() const { towers::announce(kMatchConfirmed); }

void KXWizardMatchUI::closeAtOnce() {
    // The timer stops first, so followMatch can't run on a panel that is closing.
    watch_.stop();
    setClosed();
}
