// What the server says about the hero's purse, rank and guides.
#include <cstdlib>

#include "Classes/hud/main_ui.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/damaged_data.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/waiting_panels.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_messages.h"

namespace {

constexpr TextId kYouPay{1, 3016};

// How one kind of money is handled: the store's setter, the text of its unit in the tip, and
// whether scripts hear of it. A new kind needs just another row.
constexpr struct Currency {
    u8 kind;
    void (UserData::*set)(u32);
    int unitText;  // of table 1; 0: no tip
    bool tellsScripts;
} kCurrencies[] = {
    {2, &UserData::setDiamond, 3017, true}, {3, &UserData::setCrystal, 3018, false},
    {4, &UserData::setMoney, 2021, true},   {5, &UserData::setCoupon, 0, false},
    {6, &UserData::setScore, 2026, false},
};

void addHudTip(const Text& text) {
    if (MainUI* const hud = MainUI::getInstance()) hud->addInfoTip(text);
}

// The message carries both the new balance and the signed change. The balance is stored as it is,
// not added up, and the change serves only for the tip. A kind that the table lacks has no effect.
void onBalanceChanged(GameWorld& world, NetDataPackage& package) {
    u8 kind = 0;
    s32 change = 0;
    u32 balance = 0;
    readFields(&package, kind, change, balance);
    for (const Currency& currency : kCurrencies) {
        if (currency.kind != kind || package.failed()) continue;
        (store().*currency.set)(balance);
        if (currency.tellsScripts) world.excuteFunction("changeMoney", -1);
        // Store and scripts are already served here, so a zero change or a currency without a unit
        // text is taken over without a tip.
        if (change == 0 || currency.unitText == 0) continue;
        // Widened to 64 bits first, because the absolute value of the lowest s32 doesn't fit in an
        // s32. A change of -50 for kind 4 gives kYouPay, then 50 and text 2021.
        const Text amount = markup("<font color=\"ff00ffff\">{0%d}{1%s}<br/></font>", std::abs(s64{change}),
                                   TextId{1, currency.unitText});
        addHudTip((change > 0 ? kYouReceive : kYouPay) + amount);
    }
}

void onRankedUp(GameWorld& world, NetDataPackage& package) {
    const u32 roleId = package.popU32();
    const u8 rank = package.popAnByte();
    if (package.failed()) return;
    // Done before the figure is looked up, so the rank is noted for a role that isn't on the map
    // too. The effect is for any player there, the announcement for the hero alone.
    world.setPlayerModePro(static_cast<int>(roleId), rank);
    Player* const player = world.getPlayerFromRoleId(roleId);
    if (!player) return;
    player->setRankUpEffect();
    if (player == world.getUser()) EffectCartoon::announce(Cartoon::RankUp, EffectCartoon::kOverTheHero);
}

void onPowerChanged(GameWorld& world, NetDataPackage& package) {
    u32 power = 0, maxPower = 0;
    readFields(&package, power, maxPower);
    // Checked before either value is set, so power and maximum always change together.
    if (package.failed()) return;
    world.getUser()->setPower(power);
    world.getUser()->setMaxPower(maxPower);
}

void onHeroGained(GameWorld& world, NetDataPackage& package) {
    const u32 gain = package.popU32();
    if (!package.failed())
        world.getUser()->addDamageData({.kind = DamagedData::kGain, .value = gain, .heroFlag = true});
}

void onParticlesChanged(GameWorld& world, NetDataPackage& package) {
    u32 roleId = 0;
    s32 removed = 0, added = 0, slot = 0;
    readFields(&package, roleId, removed, added, slot);
    if (package.failed()) return;
    if (PlayerInfo* const looks = world.getPlayerModeByRoleId(roleId))
        looks->particleEffects[slot == 2 ? 1 : 0] = static_cast<u32>(added);
    Player* const player = world.getPlayerFromRoleId(roleId);
    // The old effect goes before the new one comes, as both are for the same slot; an id of 0
    // means that there is nothing to remove or add.
    if (player && removed != 0) player->removeParticleEffect(removed, slot);
    if (player && added != 0) player->createParticleEffect(added, slot);
}

void onPlotsPlayed(GameWorld&, NetDataPackage& package) {
    if (!readList<u32>(&package, store().playedPlots)) return;
    // Set only once the list is in the store, and before the skills are checked, since that check
    // comes last and may look at both.
    store().eventReady1 = true;
    hudSkills::checkSkillUnlock(true);
}

void onGuidesPlayed(GameWorld&, NetDataPackage& package) {
    // The guides have a ready flag of their own, so the two lists may arrive in either order.
    if (readList<u32>(&package, store().playedGuides)) store().eventReady2 = true;
}

void onGuideFlag(GameWorld&, NetDataPackage& package) {
    const u8 index = package.popAnByte();
    const u8 value = package.popAnByte();
    // Index 0 is refused like one past the end, so valid indices run from 1 to the size less one.
    if (package.failed() || index == 0 || index >= store().playedGuideFlags.size()) return;
    store().playedGuideFlags[index] = value;
}

void onGuideTag(GameWorld&, NetDataPackage& package) {
    const u32 tag = package.popU32();
    if (!package.failed()) store().setGuideTag(tag);
}

void onPlayPlot(GameWorld& world, NetDataPackage& package) {
    const u32 plot = package.popU32();
    // The script call takes a float, which holds whole numbers exactly up to 16777216. The same
    // goes for playGuide.
    if (!package.failed()) world.excuteFunction("playPlot", static_cast<float>(plot));
}

void onPlayGuide(GameWorld& world, NetDataPackage& package) {
    const u32 guide = package.popU32();
    if (!package.failed()) world.excuteFunction("playGuide", static_cast<float>(guide));
}

void onAnnouncement(GameWorld&, NetDataPackage& package) {
    if (package.popAnByte() == 0) return;
    // The test for an open board sits inside the maker, so it is made when the board would be
    // built. Null then means that no second one is wanted.
    const auto makeBoard = [] { return isPanelOpen("AnnouncementUI") ? nullptr : makePanel("AnnouncementUI"); };
    WaitingPanels::showUnasked(makeBoard, /*toFront=*/false);
}

// Ties message codes to the handlers above; several codes are listed without one. The plus sign
// turns the last lambda into a plain function pointer, like the other handlers.
const WorldMessages kRoleMessages{
    {0x280E, onGuideFlag},
    {0x2818, onParticlesChanged},
    {0x3411, onGuideTag},
    {0x34C0, onPlayPlot},
    {0x34C2, onPlotsPlayed},
    {0x34C3, onPlayGuide},
    {0x34C5, onGuidesPlayed},
    {kBalanceChanged, onBalanceChanged},
    {0x3514, onRankedUp},
    {0x3515, onPowerChanged},
    {0x3516},
    {0x3519},
    {0x351A},
    {0x351B},
    {0x351C, onHeroGained},
    {0x351D},
    {0x3527, onAnnouncement},
    {0x3530, +[](GameWorld&, NetDataPackage& package) { addHudTip(markup(package.popString())); }},
};

}  // namespace
