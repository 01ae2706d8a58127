/*
 * Runs the panel that offers the ways into a dungeon, from arriving at a gate to sending the entry
 * request. setNpc keeps the gate and asks for a page, onPage has the matching filler draw it, and
 * the taps set in `init` send the entry. Beside this run the wait for the page, the wait that
 * entering starts, and the timer that closes an untouched panel. An empty `ui` means that no page
 * is up, and a wait for the page that ends in that state closes the panel.
 */
#include "Classes/dungeons/choice/under_city_choose_ui.h"

#include "Classes/dungeons/choice/dungeon_comment_ui.h"
#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/map/teleport.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/units/unit_hooks.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr TextId kEntryCostsMoney{1, 254};
constexpr TextId kEntryCostsDiamonds{1, 255};
constexpr TextId kReallyMatchAsTeam{5, 94};
constexpr TextId kLevelDoesNotFit{6, 702};
constexpr int kCancelMatchForDungeon = 53;

enum ChoiceCode : u16 {
    kDungeonPage = 0x4393,
    kQueueListed = 0x4395,
    kQueueOver = 0x4397,
    kDropsListed = 0x4399,
    kInvitesListed = 0x439D,
    kInviteAnswered = 0x439F,
    kCommentsListed = 0x43C1,
    kServerAsks = 0x4A0B,
};
constexpr u8 kGateForRunners = 2;

// Says no only to a hero on automatic movement. Even he gets a yes at a gate of kind 2 or on an
// errand that opens gates, and without a running world the answer is yes too.
bool meansToEnter(const Teleport* gate) {
    const GameWorld* const world = running::world();
    return !world || !world->areAutoMove() || (gate && gate->kind == kGateForRunners) || store().errand.opensGates;
}

/// Tells the player why not.
bool mayEnter(const MatchDungeonPage& bigWorld) {
    // Only the first obstacle is dealt with. A match that already runs is told to cancel, but the
    // answer is still no, so the player has to try again. Both level limits are inclusive: with 30
    // to 40, a player of level 30 or 40 passes. Money equal to the cost is enough.
    const UserData& player = store();
    if (player.wizardMatching || player.wizardMatched) {
        if (GameWorld* const world = running::world()) world->cancelTheMatch(kCancelMatchForDungeon);
    } else if (player.level < bigWorld.minLevel || player.level > bigWorld.maxLevel) {
        warn(kLevelDoesNotFit);
    } else if (bigWorld.goldCost > player.getMoney()) {
        warn(kLacksMoney);
    } else {
        return true;
    }
    return false;
}

void openChoiceAt(Teleport* gate) {
    if (!UnderCityChooseUI::canOpenUnderCityUI(gate)) return;
    UnderCityChooseUI* const choice = UnderCityChooseUI::node();
    // The panel has no page yet when it is shown; onPage draws one once the reply to setNpc's
    // request arrives.
    showPanel(choice, /*closeCurrent=*/true);
    choice->setNpc(gate, 0);
}

void closeChoice() {
    if (UnderCityChooseUI* const choice = UnderCityChooseUI::getInstance()) choice->setClosed();
}

void showChoiceTeam() {
    if (UnderCityChooseUI* const choice = UnderCityChooseUI::getInstance()) choice->updateTeam();
}

void onDungeonInfo(GameWorld&, NetDataPackage& package) {
    // This may be the panel that is already open; its page is then replaced by the link's.
    UnderCityChooseUI* const choice = UnderCityChooseUI::node();
    choice->initPVPDropInfo(&package);
    showPanel(choice);
}

const WorldMessages kChoiceMessages{{0x43B9, onDungeonInfo}, {kEntryAnswered}};  // who follows his leader has no page
const HookFilling kOpenChoiceHook{worldHooks::openUnderCityChoice, openChoiceAt};
const HookFilling kCloseChoiceHook{worldHooks::closeUnderCityChoice, closeChoice};
const HookFilling kChoiceTeamHook{refreshDungeonChooserTeam, showChoiceTeam};
const HookFilling kMayChooseHook{::canOpenUnderCityUI,
                                 [](Teleport* gate) { return UnderCityChooseUI::canOpenUnderCityUI(gate); }};

}  // namespace

UnderCityChooseUI* UnderCityChooseUI::node() {
    // A new panel is held only by the pool, so the caller has to show it in the same call.
    return getInstance() ? getInstance() : initPanel(new UnderCityChooseUI);
}

bool UnderCityChooseUI::canOpenUnderCityUI(const Teleport* gate) {
    return !getInstance() && !(gate && gate->dungeonId == Teleport::kHotSpring) && meansToEnter(gate);
}

bool UnderCityChooseUI::init() {
    const auto enterAsTeam = [this] { enterMatch(dungeonId_, /*asTeam=*/true); };
    const auto chooseDifficulty = [this](int number) {
        closeQuestion();
        changeDifficulty(number - 1);
    };
    // "but1" to "but3" choose a difficulty, counted from 1 where the list counts from 0. "but4"
    // enters the chosen one.
    onTap({{"totalcontainers", &SteadyPanel::close},
           {"bangzhu", [this] { ui["help"].show(); }},
           {"pinglun", &UnderCityChooseUI::openCommentBoard},
           {"enter", &UnderCityChooseUI::enterPlainly},
           {"but4", &UnderCityChooseUI::enterDifficulty},
           {"but#", chooseDifficulty},
           {"baotuanjinru", enterAsTeam},
           {"mobajinru", enterAsTeam},
           {"kuaisupipei", &UnderCityChooseUI::quickMatch},
           {"kuaisupipei_1", [this] { askToPay(/*withFinger=*/false); }}});

    // Any of these may come in place of the page, so each ends the waiting, whether it succeeds or
    // fails. Four of them are listed again below, where their content is handled.
    for (const u16 answer : std::initializer_list<u16>{kEntryAnswered, kEntryWarning, kDropsListed, kInvitesListed,
                                                       kInviteAnswered, kCommentsListed})
        answers_.listen(
            answer, [this](NetDataPackage*) { endWaits(); }, [this](u8) { endWaits(); });
    onReply({{kDungeonPage, &UnderCityChooseUI::onPage},
             {kEntryAnswered, [] {}, &UnderCityChooseUI::onEntryRefused},
             {kEntryWarning, &UnderCityChooseUI::onEntryWarning},
             {kQueueListed, &UnderCityChooseUI::updateWaitList},
             {kQueueOver, &UnderCityChooseUI::onQueueOver, &UnderCityChooseUI::endQueue},
             {kDropsListed, &UnderCityChooseUI::updateDrop},
             {kInvitesListed, &UnderCityChooseUI::updateInviteList},
             {kServerAsks, &UnderCityChooseUI::onQuestion}});
    return true;
}

void UnderCityChooseUI::onEnter() {
    SteadyPanel::onEnter();
    store().pauseHook();
}

void UnderCityChooseUI::onExit() {
    hangUp_.stop();
    // The panel may close while an entry is still unanswered, and that wait must not outlast it.
    worldTools::wayAnswered();
    worldTools::resumeHuntUnlessEventRuns();
    SteadyPanel::onExit();
}

void UnderCityChooseUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // One touch stops the timer for good, not just for five seconds. It runs again only after
    // startHangUp, on a new page or when the comment board closes.
    hangUp_.stop();
    if (const GameWorld* const world = running::world(); world && world->getEventFlag() != 0) setClosed();
    // Hidden before the base class handles the touch, so that a tap on "bangzhu" can show it
    // again.
    ui["help"].hide();
    SteadyPanel::onTouchInUE(name, widget);
}

// ---- What the server says ----

bool UnderCityChooseUI::setNpc(const Teleport* gate, u32 dungeonId) {
    if (!meansToEnter(gate)) return false;
    // Kept beyond this request: onQueueOver asks for the same page again, and the entry requests
    // send these values. A gate's own dungeon wins over the one passed in.
    gateDungeonId_ = gate ? gate->dungeonId : dungeonId;
    if (gate) gateId_ = gate->gateId;
    askForPage();
    return true;
}

void UnderCityChooseUI::askForPage() {
    // Closes only a panel that never got a page. If a reload fails, the old page stays.
    const auto closeIfEmpty = [this] {
        if (!ui) setClosed();
    };
    request(
        kDungeonPage, [this] { KXSenderHandler::getDungeon(static_cast<s32>(gateDungeonId_), gateId_); }, closeIfEmpty);
}

void UnderCityChooseUI::onPage(NetDataPackage* package) {
    worldTools::wayAnswered();
    // The first byte is the mode. openPage clears what the last page left, so it has to run before
    // a filler stores anything. If the layout doesn't open, the rest stays unread.
    if (!openPage(package->popAnByte())) return;
    if (mode_ == kPlain) initPVE(package);
    if (mode_ == kMatch) initMPVPE(package);
    if (mode_ == kGraded) initMPVE(package);
}

/// The server answers in many ways. A panel without a page has nothing to show then.
void UnderCityChooseUI::endWaits() {
    worldTools::wayAnswered();
    requests.stopWaiting(kDungeonPage);
    if (!ui) setClosed();
}

// initPVE hides this button for dungeon 107, so a refused player needs it back to leave.
void UnderCityChooseUI::onEntryRefused() { ui["close"].show(); }

/// The world shows it.
void UnderCityChooseUI::onEntryWarning() {
    ui["close"].show();  // or he would be held at the gate of the first dungeon
}

void UnderCityChooseUI::endQueue() {
    stopCountdowns();
    endWaits();
}

void UnderCityChooseUI::onQueueOver() {
    // Has to come before askForPage: endWaits drops the wait for a page, which would otherwise be
    // the new one.
    endQueue();
    queueView_.hide();
    askForPage();
}

void UnderCityChooseUI::onQuestion(NetDataPackage* package) {
    ask({.text = markup(package->popString()),
         .yes = [this] { hangUp_.stop(); },
         .no =
             [this] {
                 hangUp_.stop();
                 fingerGuide_.showFinger();
             },
         .priority = 2});
}

// ---- Closing by itself ----

void UnderCityChooseUI::startHangUp() {
    // The count starts at 5 and falls once a second, so the panel closes on the fifth tick.
    // putOffHangUp alone sets the count back but doesn't start a stopped timer.
    putOffHangUp();
    hangUp_.every(1, [this] { CheckIsHangUp(); });
}

void UnderCityChooseUI::CheckIsHangUp() {
    if (--hangUpCountdown_ > 0) return;
    hangUp_.stop();
    setClosed();
    if (DungeonCommentUI* const board = DungeonCommentUI::getInstance()) board->setClosed(true);
}

// ---- The comment board ----

void UnderCityChooseUI::openCommentBoard() {
    DungeonCommentUI* const board = DungeonCommentUI::node(dungeonId_);
    if (!board) return;
    fingerGuide_.showFinger(false);
    if (comments_) comments_->commentBoardOpen = true;
    showPanel(board);
}

void UnderCityChooseUI::commentBoardClosed() {
    fingerGuide_.showFinger();
    if (comments_) comments_->commentBoardOpen = false;
    // The board can also close along with this panel, as in CheckIsHangUp. The timer is started
    // only while the panel is still on the stage.
    if (isRunning()) startHangUp();
}

// ---- The ways in ----

void UnderCityChooseUI::enterPlainly() {
    if (mode_ == kInfo) return;
    fingerGuide_.showFinger(false);
    // Sends the dungeon that was asked for at the gate, while the other ways in send the one that
    // the page shows.
    worldTools::waitForWay([this] { KXSenderHandler::enterUnderCity(static_cast<s32>(gateDungeonId_), 0, 0); });
}

void UnderCityChooseUI::enterDifficulty() {
    // The id stays 0 when a graded page lists no difficulties, and then there is nothing to enter.
    if (mode_ == kInfo || dungeonId_ == 0) return;
    worldTools::waitForWay([this] { KXSenderHandler::enterDungeonPve(dungeonId_); });
}

void UnderCityChooseUI::enterMatch(u32 dungeonId, bool asTeam) {
    if (mode_ == kInfo) return;
    // The dungeon and the team flag are copied into the request, but the gate is read from the
    // panel when the request is sent.
    worldTools::waitForWay([=, this] { KXSenderHandler::enterDungeon(dungeonId, gateId_, asTeam); });
}

void UnderCityChooseUI::quickMatch() {
    // Any other dungeon asks about the price first, even a free one, which asks about 0 money. A
    // big world is entered without a question once mayEnter agrees.
    if (match_.bigWorldValue == 0) return askToPay(isGuided());
    fingerGuide_.showFinger(false);
    isEnterBigWorld(/*askFirst=*/false);
}

void UnderCityChooseUI::askToPay(bool withFinger) {
    fingerGuide_.showFinger(false);
    // Kind and amount come from the same rule: 500 gold with 20 diamonds asks for 500 money, and 0
    // gold with 20 diamonds asks for 20 diamonds.
    const TextId question = match_.costKind() == MatchDungeonPage::kMoney ? kEntryCostsMoney : kEntryCostsDiamonds;
    ask({.text = question(match_.costAmount()),
         .yes = [this, dungeonId = dungeonId_] { enterMatch(dungeonId, /*asTeam=*/false); },
         .no = [this] { fingerGuide_.showFinger(); },
         .finger = withFinger});
}

bool UnderCityChooseUI::isEnterBigWorld(bool askFirst) {
    if (match_.bigWorldValue == 0 || !mayEnter(match_)) return false;
    if (askFirst)
        ask({.text = kReallyMatchAsTeam,
             .yes = [this, dungeonId = dungeonId_] { enterMatch(dungeonId, /*asTeam=*/true); },
             .no = [this] { fingerGuide_.showFinger(); }});
    else
        enterMatch(dungeonId_, /*asTeam=*/false);
    // True also when only the question was put; the entry is then sent on a yes.
    return true;
}
