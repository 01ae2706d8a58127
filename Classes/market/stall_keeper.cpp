/*
 * Turns the server's stall packets into panels and state in the store. onReceived sorts packets by
 * code, and the helpers read the fields and bring up a StallUI of the right mode through
 * stallPanelFor. For the player's own stall, onOwnStall stores the time left and starts a tick
 * each second, which asks the server to close the stall at zero. The store is reset in onClosed,
 * when the server reports the closing, not when the request goes out.
 */
#include "Classes/market/stall_keeper.h"

#include "Classes/market/market_codes.h"
#include "Classes/market/market_kit.h"
#include "Classes/market/stall/stall_goods.h"
#include "Classes/market/stall/stall_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/stall_board.h"
#include "kxtek/base/saturate.h"

namespace {

// Each is the code of the request it answers plus one: reqShowSkillUI sends 0x1F00, reqBuySkill
// 0x1F02 and OpenSkillAgain 0x1F22.
enum StallKeeperReply : u16 {
    kStallEntry = 0x1F01,
    kStallSetUp = 0x1F03,
    kStallReopened = 0x1F23,
};
// The result of a kStallEntry packet. A value without a name here, such as 2, ends in onEntry's
// default branch.
enum StallEntryResult { kHasStall = 0, kNeedsPlace = 1, kMustBuy = 3, kMayReopen = 4 };

using stallBoard::kOthersStall;

constexpr TextId kBuyStallQuestion{1, 3035};
constexpr TextId kStallPriceInDiamonds{1, 3042};

/// The open panel when it is of this mode; else a new one in its place. Null when there is none to be had.
StallUI* stallPanelFor(StallMode mode) {
    // Must be set before node(), which makes the panel in the mode that the store holds.
    store().stallPanelMode = mode;
    StallUI* const open = StallUI::getInstance();
    if (open && open->getMode() == mode) return open;
    if (open) open->setClosed(true);
    StallUI* const made = StallUI::node();
    showPanel(made);
    return made;
}

/// What an open panel has asked for by itself.
bool isRefresh(u16 code) { return (code == kOthersStall || code == kStallReopened) && stallBoard::takeRefresh(); }

StallUI* showOwnStall(const OwnStall& stall, u32 experience) {
    StallUI* const panel = stallPanelFor(StallMode::Own);
    if (panel) panel->updataSellSC(stall.name, stall.taxRate, stall.count, experience);
    return panel;
}

void showStallTime(StallUI* panel) {
    if (panel && panel->getMode() == StallMode::Own)
        panel->showTimeLeft(saturated<int>(store().stallTimeLeft.wholeSeconds()));
}

void onStallPlaces(NetDataPackage* package) {
    readList<u16>(package, store().stallNavPositions, [package](Stall_NAV_Pos& place) {
        readFields(package, place.mapId, place.name, place.tileX, place.tileY);
    });
    openPanel("Stall_NAVUI");
}

// Kind 1 is paid in money and kind 4 in diamonds; another kind leaves the currency blank. Kind and
// price are captured by value, since the answer can come after this call has ended.
void askToBuyStall(NetDataPackage* package) {
    const int kind = package->popAnByte();
    const u32 price = package->popU32();
    const u16 count = package->popU16();
    if (package->failed()) return;
    const Text currency = kind == 1 ? kMoneyWord : kind == 4 ? kStallPriceInDiamonds : Text();
    askPlayer({.text = kBuyStallQuestion(count, price, currency),
               .yes = [kind, price] { KXSenderHandler::reqBuySkill(kind, price); },
               .event = DialogEvent::BuyStall});
}

void standStill() {
    if (User* const hero = running::hero()) hero->stopUserAction();
}

// The packet brings no experience, so the panel gets 0. Nothing changes before the packet has
// proved whole.
void onStallSetUp(NetDataPackage* package) {
    const OwnStall stall(package);
    if (package->failed()) return;
    standStill();
    showOwnStall(stall, 0);
    if (GameWorld* const world = running::world()) world->AddShopName(stall.name, 0);
    store().stallOpen = true;
}

void onStallReopened(NetDataPackage* package) {
    const OwnStall stall(package);
    const u32 experience = package->popU32();
    if (!package->failed()) showStallTime(showOwnStall(stall, experience));
}

void onOthersStall(NetDataPackage* package) {
    const PlayerName name = package->popString();
    package->popU32();
    const u16 count = readStallGoods(package);
    if (package->failed()) return;
    if (StallUI* const panel = stallPanelFor(StallMode::Other)) panel->updataBuySC(name, count);
}

}  // namespace

StallKeeper::StallKeeper() : replies_(this, {kStallEntry, kStallSetUp, kOthersStall, kStallReopened, kStallClosed}) {
    // Both are checked because onStallSetUp marks the stall open without giving it a time to count
    // down.
    if (store().stallOpen && store().stallTimeLeft.wasStarted()) schedule(&StallKeeper::updateStallTime, 1);
}

void StallKeeper::onRefused(u16 code, u8) {
    if (!isRefresh(code)) return;
    StallUI* const panel = StallUI::getInstance();
    if (panel && panel->getMode() == StallMode::Other) panel->setClosed(true);  // its owner has gone
}

void StallKeeper::onReceived(NetDataPackage* package) {
    const u16 code = package->getType();
    if (code == kStallEntry) return onEntry(package);
    if (code == kStallClosed) return onClosed(package);
    // isRefresh stands first, so takeRefresh is asked for these two codes even while a panel is
    // open. Without this line a late answer would open the closed panel again, as stallPanelFor
    // makes one when there is none.
    if (isRefresh(code) && !StallUI::getInstance()) return;  // it has closed before the answer came
    if (code == kStallSetUp) onStallSetUp(package);
    if (code == kOthersStall) onOthersStall(package);
    if (code == kStallReopened) onStallReopened(package);
}

void StallKeeper::onEntry(NetDataPackage* package) {
    switch (package->getResult()) {
        case kHasStall:
            return onOwnStall(package);
        case kNeedsPlace:
            return onStallPlaces(package);
        case kMustBuy:
            return askToBuyStall(package);
        case kMayReopen:
            return stallBoard::askForStall(ownRoleId());
        default:
            return warnOf(package);
    }
}

void StallKeeper::onOwnStall(NetDataPackage* package) {
    const OwnStall stall(package);
    const u32 seconds = package->popU32();
    if (package->failed()) return;
    store().stallTimeLeft = CoolDown::told(seconds);
    standStill();
    store().stallOpen = true;
    schedule(&StallKeeper::updateStallTime, 1);
    // Needs stallTimeLeft stored by now: showStallTime reads it from the store, not from the
    // packet.
    showStallTime(showOwnStall(stall, 0));
}

void StallKeeper::onClosed(NetDataPackage* package) {
    store().stallOpen = false;
    store().stallTimeLeft = {};
    shutDownStallTime();
    GameWorld* const world = running::world();
    if (!world) return;
    if (User* const hero = world->getUser()) hero->setShowLegionName(true);
    world->RemoveShopName();
    if (package->popU32() != 0) world->showMissionExpEffect();
}

// With 1 second left it still updates the panel; at 0 it asks the server to close the stall and
// stops the tick, so the request goes out once. stallOpen stays true until onClosed.
void StallKeeper::updateStallTime(float) {
    if (store().stallTimeLeft.secondsLeft() > 0) return showStallTime(StallUI::getInstance());
    KXSenderHandler::AskCloseSkill();
    shutDownStallTime();
}

void StallKeeper::shutDownStallTime() { unschedule(&StallKeeper::updateStallTime); }
