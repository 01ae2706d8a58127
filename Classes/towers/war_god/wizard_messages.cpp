// What the server says of the war-god tower, whether or not one of its panels is open.

#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/hud/main_ui.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/ling_long_count_down.h"
#include "Classes/towers/war_god/kx_wizard_match_ui.h"
#include "Classes/towers/war_god/kx_wizard_ui.h"
#include "Classes/towers/war_god/results/kx_wizard_after_battle.h"
#include "Classes/towers/war_god/results/wizard_after_pvp.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_countdowns.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "engine/base/clock.h"

namespace {

constexpr TextId kOpponentFound{35, 20};
constexpr towers::Number kCountDownFrom{{33, 33}};
// Serves the stored end of the wait and the countdown in the question, so that the two agree.
constexpr int kSecondsUntilMatch = 6;
constexpr int kSecondsToRefuseSearch = 5;
constexpr char kMatchDialogPriority = 1;

// ---- The match ----

void endMatching() { store().wizardMatched = store().wizardMatching = false; }

/// The server finds nobody, and needn't be told.
void giveUpSearch() {
    // With no search, no match and no panel there is nothing to end, so no failure is shown to a
    // player who isn't searching.
    if (!store().wizardMatching && !store().wizardMatched && !KXWizardMatchUI::getInstance()) return;
    endMatching();
    closeQuestions(DialogEvent::MatchFound);
    KXWizardMatchUI::endFailedSearch();
}

void onSidesChosen(GameWorld&, NetDataPackage& package) {
    // Read into a local first: a package that fails leaves the former sides in place and asks for
    // no refresh.
    WizardWatchInfo sides;
    sides.read(&package);
    if (package.failed()) return;
    store().wizardWatchInfo = std::move(sides);
    WizardWatchInfo::reFrashPan = true;
}

void onSearchRefused(GameWorld&, u8) {
    // Once a match is confirmed wizardMatching is false, so a refusal that comes after that is
    // ignored.
    if (store().wizardMatching) giveUpSearch();
}

void onMatchConfirmed(GameWorld&, NetDataPackage&) {
    store().wizardMatched = true;
    store().wizardMatching = false;
    // Confirmed at second 1000, the wait ends at 1006.
    store().wizardMatchEnd = static_cast<u32>(engine::clock::wallSeconds() + kSecondsUntilMatch);
    // An open match panel shows the news itself. The question below is for a player who has closed
    // it or never opened it.
    if (const KXWizardMatchUI* const panel = KXWizardMatchUI::getInstance()) return panel->showIsInto();
    // An older question about a match goes first, so that two of them don't stand side by side.
    closeQuestions(DialogEvent::MatchFound);
    YQPopComponent* const question = askPlayer({.text = kOpponentFound,
                                                .named = {"match_jinru", "match_cancel"},
                                                .priority = kMatchDialogPriority,
                                                .event = DialogEvent::MatchFound,
                                                .lasts = Lifetime::Login});
    // There may be no question to put the countdown on. When the time runs out it closes by
    // itself, with no callback.
    if (question) question->setTime(CoolDown::told(kSecondsUntilMatch), nullptr, /*closeOnTimeOut=*/true);
}

/// An opponent may have been found while the cancel was on its way. By now the player may search anew.
void onSearchCancelled(GameWorld&, NetDataPackage&) {
    // Only the match is taken back. wizardMatching stays as it is, or a search begun in the
    // meantime would be lost.
    store().wizardMatched = false;
    closeQuestions(DialogEvent::MatchFound);
}

void onMatchBegins(GameWorld&, NetDataPackage&) {
    // Comes before the look at the HUD, so the flags are reset even when there is nothing to hang
    // the countdown on.
    endMatching();
    if (MainUI* const hud = MainUI::getInstance())
        hud->addChild(LingLongCountDown::node(kCountDownFrom(), WizardProgress::nowLevel), kTowerCountDownZ);
}

void onSearchState(GameWorld&, NetDataPackage& package) {
    // failed() is asked after the byte is taken, so a package that is too short doesn't end the
    // search.
    if (package.popAnByte() == 0 && !package.failed()) giveUpSearch();
}

/// It doesn't say what it refuses. A search is refused at once; later on it is something else.
void onServerWarning(GameWorld&, NetDataPackage& package) {
    worldTools::wayAnswered();
    warnOf(&package);
    // For a search begun at second 1000, a warning at 1005 still counts as its refusal and one at
    // 1007 doesn't.
    const bool justBegun = engine::clock::wallSeconds() - store().wizardMatchStart <= kSecondsToRefuseSearch;
    if (store().wizardMatching && justBegun) KXWizardMatchUI::endFailedSearch();
}

// ---- Floors and experience ----

void onProgressChanged(GameWorld&, NetDataPackage& package) {
    u8 clearedBefore = 0, cleared = 0;
    u32 totalBefore = 0, total = 0;
    readFields(&package, clearedBefore, cleared, totalBefore, total);
    if (package.failed()) return;
    // The server counts cleared floors, the game the floor one stands on: 4 cleared means floor 5.
    // The experience below must be worked out for that same floor.
    WizardProgress::exLevel = clearedBefore + 1;
    WizardProgress::nowLevel = cleared + 1;
    WizardProgress::exExp = WizardProgress::experienceWithin(clearedBefore + 1, totalBefore);
    WizardProgress::nowExp = WizardProgress::experienceWithin(cleared + 1, total);
    WizardProgress::hastoChangeExp = true;
}

void onProgress(GameWorld&, NetDataPackage& package) {
    u8 cleared = 0;
    u32 total = 0;
    s32 points = 0;
    readFields(&package, cleared, total, points);
    if (package.failed()) return;
    // Only the present state is written. The former one stays, and hastoChangeExp isn't set, so
    // this message announces no change to the tower's panel.
    WizardProgress::nowLevel = cleared + 1;
    WizardProgress::nowExp = WizardProgress::experienceWithin(cleared + 1, total);
    WizardProgress::nowjifen = points;
}

// ---- The end of a fight ----

struct FightOutcome {
    void read(NetDataPackage* package) {
        u8 unused = 0;
        // The arguments stand in the order of the package. The unused byte has to be taken too, or
        // all that follows would be read from the wrong place.
        readFields(package, won, skips, points, unused, cleared, experience);
        readList<u8>(package, rewards, [package](dropItem& item) {
            readFields(package, item.id, item.icon);
            // The amount has two bytes in the package but is an int in dropItem, so it is taken by
            // hand between the other fields.
            item.num = package->popU16();
            readFields(package, item.quality, item.name);
        });
        readFields(package, firstWin, inSecretRealm, seconds);
    }

    u8 won = 0;
    u8 skips = 0;
    s32 points = 0;
    u8 cleared = 0;
    u32 experience = 0;
    std::vector<dropItem> rewards;
    bool firstWin = false;
    bool inSecretRealm = false;
    s32 seconds = 0;
};

void keepOutcome(const FightOutcome& outcome) {
    KXWizardAfterBattle::reward_v = outcome.rewards;
    KXWizardAfterBattle::isSuccessful = outcome.won != 0;
    KXWizardAfterBattle::isFirstWin = outcome.firstWin;
    KXWizardAfterBattle::isInMijing = outcome.inSecretRealm;
    KXWizardAfterBattle::fightTime = outcome.seconds;
    JumpToNextFlags::jumpToHigh = outcome.skips != 0;

    const int floor = WizardProgress::floorAfter(outcome.cleared);
    // Each exchange stores the new value and hands the old one to the former state: 120 points
    // before and 150 now leave exjifen at 120 and nowjifen at 150. Run twice for one fight, this
    // would make both states equal and the change would vanish.
    WizardProgress::exjifen = std::exchange(WizardProgress::nowjifen, outcome.points);
    WizardProgress::exLevel = std::exchange(WizardProgress::nowLevel, floor);
    WizardProgress::exExp =
        std::exchange(WizardProgress::nowExp, WizardProgress::experienceWithin(floor, outcome.experience));
}

void showOutcomeInRealm(const FightOutcome& outcome) {
    // keepOutcome() has run, so exLevel is the floor before this fight. A defeat, or a fight above
    // the last guarded floor, opens the panel; a victory up to that floor gets only the
    // announcement. The zeros are the battlefield's numbers, which a tower fight doesn't have.
    if (!outcome.won || WizardProgress::exLevel > WizardProgress::kLastGuardedFloor())
        return showPanel(WizardAfterPvp::node(0, 0, 0, WizardAfterPvp::kTower));
    EffectCartoon::announce(Cartoon::Victory, EffectCartoon::kOverTheHero);
}

void showOutcomeOutside(const FightOutcome& outcome) {
    // Only the first reward is named. A defeat, or a victory without rewards, gives an empty name
    // and the amount 0.
    const dropItem prize =
        outcome.won && !outcome.rewards.empty() ? outcome.rewards.front() : dropItem{.name = "", .num = 0};
    const Text summary = KXWizardMatchUI::getCancelResultInfo(outcome.won, prize.name, prize.num);
    if (KXWizardUI* const tower = KXWizardUI::getInstance()) tower->showMatchFought();
    askPlayer({.text = summary, .named = {"ok", ""}, .priority = kMatchDialogPriority, .lasts = Lifetime::Login});
}

void onFightOver(GameWorld& world, NetDataPackage& package) {
    FightOutcome outcome;
    outcome.read(&package);
    if (package.failed()) return;
    // Must come before the outcome is shown, as showOutcomeInRealm() chooses by the state that it
    // writes.
    keepOutcome(outcome);
    world.part<TowerRun>().ofWarGod = true;
    // Both must hold: the fight was in the secret realm, and the hero is there now. Otherwise the
    // result comes as a question with a summary.
    if (KXWizardAfterBattle::isInMijing && worldTools::isInSecretRealm()) return showOutcomeInRealm(outcome);
    showOutcomeOutside(outcome);
}

// Ties each message code to its handler. The chosen sides have a second one for a refusal, which
// gets a byte instead of the package. 0x4D21 is listed without a handler.
const WorldMessages kWizardMessages{
    {kEntryWarning, onServerWarning},
    {towers::kSidesChosen, onSidesChosen, onSearchRefused},
    {0x4D08, onMatchConfirmed},
    {0x4D0A, onSearchCancelled},
    {0x4D0B, onFightOver},
    {0x4D0E, onMatchBegins},
    {0x4D13, onProgressChanged},
    {0x4D18, onSearchState},
    {0x4D21},
    {0x4D22, onProgress},
};

}  // namespace
