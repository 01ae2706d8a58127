/*
 * Handles the HUD's messages by two routes. HudMessages registers for some codes itself and hands
 * their packages to the HUD's parts in onReceived; the others are listed in kHudWorldMessages,
 * whose handlers are plain functions that get the world. Those handlers look up the HUD, where
 * they need it, after reading the package, so values for the store are kept even when there is no
 * HUD to update.
 */
#include "Classes/hud/parts/hud_messages.h"

#include "Classes/app/game_scene.h"
#include "Classes/hud/notices/bottom_message.h"
#include "Classes/hud/notices/fighting_capaction_date.h"
#include "Classes/hud/parts/function_rows.h"
#include "Classes/hud/parts/function_unlocks.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/hud/parts/hud_signals.h"
#include "Classes/hud/parts/tool_bar_area.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/multi_text.h"
#include "Classes/welfare/achievements/achievement_reader.h"
#include "Classes/welfare/welfare_codes.h"
#include "Classes/world/functions.h"
#include "Classes/world/world_messages.h"

namespace {

// Each of these codes is used in more than one place below, so the registration and the handling
// can't drift apart.
enum HudMessage : u16 {
    kMenuFunctionsUnlocked = 0x3525,
    kToolBarFunctionsUnlocked = 0x3526,
    kTempBagCount = 0x43B1,
    kMoneyWon = 0x43CF,
    kFirstChargeRewards = 0x4C61,
    kActivityRing = 0x4F34,
    kAchievementList = 0x5301,
};
constexpr int kAchievementTabPoint = 201;

// The list is read into the store before the panel opens, so that the panel can find it there.
void onAchievements(NetDataPackage* package) {
    RedPoints::funcRedClicked(kAchievementTabPoint);
    readAchievements(package, store().achievement);
    RedPoints::funcRedClicked(kAchievementFunction);
    openPanel("KXAchievementAndTitle");
}

void onTempBagCount(NetDataPackage* package, FunctionRows& rows) {
    const u32 count = package->popU32();
    if (!package->failed()) rows.setTempBagNum(static_cast<int>(count));
}

// ---- By way of the world ----

void onPowerChange(GameWorld&, NetDataPackage& package) {
    s32 change = 0;
    if (!readWhole(&package, change)) return;
    FightingCapactionDate::getInstence()->checkNumber(change);
    // The portrait gets back the strength it already shows, not the change from the package. At 0
    // it is left alone.
    if (const int shown = hudPortrait::shownStrength()) hudPortrait::updateHeroIconStrength(shown);
}

void onCountdownMessage(GameWorld&, NetDataPackage& package) {
    constexpr std::string_view kBreak = "<br/>";
    const u16 seconds = package.popU16();
    const ServerText text = package.popString();
    // "Wave 2<br/>Hold on" gives "Wave 2" and "Hold on". Without a break, cut is npos: the first
    // substr then takes the whole text, and the second must be skipped, because npos + 5 wraps
    // round to 4.
    const std::size_t cut = text.find(kBreak);
    if (GameScene* const scene = package.failed() ? nullptr : GameScene::getInstance())
        scene->showCountdown(text.substr(0, cut), seconds,
                             cut == std::string::npos ? "" : text.substr(cut + kBreak.size()));
}

void onMultiKill(GameWorld&, NetDataPackage& package) {
    const u32 count = package.popU32();
    // A count of 0 opens no panel.
    if (MainUI* const hud = MainUI::getInstance(); hud && count != 0) hud->createMultiChopMoneyPanel(count);
}

void onFirstChargeState(GameWorld&, NetDataPackage& package) {
    // Works on a copy, so a package that breaks off halfway leaves the stored state and rewards as
    // they were. The copy also keeps the known rewards when the message is 0x4C62, which brings
    // just a state.
    sFirstChargeData charge = store().firstCharge;
    charge.state = package.popAnByte();
    if (package.getType() == kFirstChargeRewards)
        readList<u8>(&package, charge.rewards, [&package](sFirstChargeInfo& reward) {
            readFields(&package, reward.uid, reward.count, reward.itemId, reward.quality);
        });
    if (package.failed()) return;
    store().firstCharge = std::move(charge);
    if (MainUI* const hud = MainUI::getInstance()) hud->updateFirstChargeState();
}

void onLimitedOffer(GameWorld&, NetDataPackage& package) {
    if (!readWhole(&package, store().limitedOfferFlag)) return;
    if (MainUI* const hud = MainUI::getInstance()) hud->updateLimitedBtn();
}

void onNextAward(GameWorld&, NetDataPackage& package) {
    store().setisFirst(true);
    store().readAward(&package);
    if (MainUI* const hud = MainUI::getInstance()) hud->updateNextAward();
}

void onBossShout(GameWorld&, NetDataPackage& package) {
    // The two strings are read in separate statements because their order in the package matters;
    // as arguments of one call they could be read in either order.
    const Text speaker = markup(package.popString());
    const Text words = markup(package.popString());
    if (BottomMessage* const line = package.failed() ? nullptr : BottomMessage::getInstance())
        line->setBossShout(markup("{0%s}<br/><f>{1%s}</f> ", speaker, words), kWarningRed, 5);
}

void onAvengeFire(GameWorld&, NetDataPackage& package) {
    // The arguments stand in the order in which the fields are read: the single value, then the
    // values.
    if (!readWhole(&package, store().avengeFireValue, store().avengeFireValues)) return;
    if (MainUI* const hud = MainUI::getInstance()) hud->parts().signals.showAvengeFire();
}

// The entry for kLevelAward has a second function, which sets the same flag as onNextAward but
// reads no award.
const WorldMessages kHudWorldMessages{
    {0x3520, onPowerChange},
    {0x4378, onCountdownMessage},
    {0x43CB, onMultiKill},
    {kFirstChargeRewards, onFirstChargeState},
    {0x4C62, onFirstChargeState},
    {0x4C63, onLimitedOffer},
    {kLevelAward, onNextAward, [](GameWorld&, u8) { store().setisFirst(true); }},
    {0x9115, onBossShout},
    {0x9118, onAvengeFire},
};

}  // namespace

// A new code has to be added both to this list and to onReceived.
HudMessages::HudMessages(MainUI& hud)
    : HudPart(hud),
      messages_(this, {kAchievementList, kMenuFunctionsUnlocked, kToolBarFunctionsUnlocked, kTempBagCount, kMoneyWon,
                       kActivityRing}) {}

// A refused achievement list still clears the point on its tab, as a received one does, but the
// function's own point stays and no panel opens.
void HudMessages::onRefused(u16 code, u8) {
    if (code == kAchievementList) RedPoints::funcRedClicked(kAchievementTabPoint);
}

void HudMessages::onReceived(NetDataPackage* package) {
    const u16 code = package->getType();
    if (code == kAchievementList) return onAchievements(package);
    if (code == kTempBagCount) return onTempBagCount(package, parts().rows);
    if (code == kMenuFunctionsUnlocked) parts().unlocks.readMenuFunctions(package);
    if (code == kToolBarFunctionsUnlocked) parts().unlocks.readToolBarFunctions(package);
    if (code == kMoneyWon) parts().signals.showGetGold(package->popU32());
    // The effect is added only when the value could be read; the package is consumed by the
    // condition itself.
    if (code == kActivityRing && readWhole(package, store().activityEffect)) parts().toolBar.addActivityEffect();
}
