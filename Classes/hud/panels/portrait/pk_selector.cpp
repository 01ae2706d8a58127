/*
 * Lets the player choose a PK mode and settles it with the server. A choice is stored and shown at
 * once, while formerMode keeps the one agreed to before; the reply confirms the choice, and a
 * refusal brings the former one back. One request runs at a time, and a choice made meanwhile
 * waits in nextMode. Dungeons and other maps have separate stored modes, so a reply that arrives
 * after a change of map has to be sorted to the right one.
 */
#include "Classes/hud/panels/portrait/pk_selector.h"

#include <optional>

#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/hud_panel.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/lasting.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "kxtek/net/net_data_package.h"

namespace {

enum PkMode { kPeace, kCamp, kGuildAndTeam, kFreeForAll, kPkModes };
// Indexed by PkMode; the order of the entries must match the enum.
constexpr struct {
    const char* icon;
    const char* entry;
    TextId announcement;
} kPkLooks[kPkModes] = {
    {"pk", "but1", {6, 501}}, {"pk1", "but2", {6, 503}}, {"pk2", "but3", {6, 502}}, {"pk3", "but4", {6, 500}}};

constexpr TextId kPkEndsHere{1, 30001};
constexpr TextId kPkNeedsLevel{1, 30002};
constexpr TextId kNoPkOnThisMap{1, 30003};
constexpr TextId kNoPkInThisDungeon{1, 30004};
constexpr TextId kModeIsFixedInBattle{1, 2055};
constexpr TextId kPeaceIsFixedInBattle{1, 2057};
constexpr TextId kModeIsFixedInArena{1, 2058};
constexpr TextId kModeIsFixedInGuildBattle{24, 224};
constexpr TextId kCampExplained{6, 510};

constexpr u32 kGuildBattleMap = 101;  // a sub-kind
constexpr int kFirstPkLevel = 20;
constexpr float kPkReplySeconds = 10;

struct PkRequest {
    std::optional<u8> nextMode;  // chosen meanwhile: a refusal doesn't say which mode it is about
    Timer awaited;               // runs until the reply
};

/// The last that the server has agreed to, while it is asked for another. The reply may come on the next map.
struct FormerMode {
    u8 mode;
    bool ofDungeons;
};
PerLogin<std::optional<FormerMode>> formerMode;

// Gives a reference, since callers both read and overwrite the mode.
u8& pkModeOf(bool dungeons) { return dungeons ? store().pkModeRaw : store().pkMode; }
u8& storedPkMode() { return pkModeOf(worldTools::isDungeonMap()); }

// Modes beyond the table get the last text: 7 is announced as 3. The number may come straight from
// a message.
TextId announcementOf(int mode) { return kPkLooks[std::min<int>(mode, kFreeForAll)].announcement; }

/// Why the list doesn't open from a mode's icon.
std::optional<TextId> refusalOfList(int mode) {
    const UserData& player = store();
    const User* const hero = running::hero();
    // The order decides which reason is given. Free for all can always be left; then come the maps
    // that fix the mode. Only peace is held back further, by the map first and the hero's level
    // second.
    if (mode == kFreeForAll) return {};
    if (player.mapSubKind == map_sub_kind::kBigWorld)
        return mode == kPeace ? kPeaceIsFixedInBattle : kModeIsFixedInBattle;
    if (mode == kCamp && player.mapSubKind == map_sub_kind::kArena) return kModeIsFixedInArena;
    if (mode == kGuildAndTeam && player.mapSubKind == kGuildBattleMap) return kModeIsFixedInGuildBattle;
    if (mode != kPeace) return {};
    if (!player.mapPkAllowed) return worldTools::isDungeonMap() ? kNoPkInThisDungeon : kNoPkOnThisMap;
    if (hero && hero->getLevel() < kFirstPkLevel) return kPkNeedsLevel;
    return {};
}

void askForNextMode(GameWorld& world);

void rememberMode() {
    const bool isDungeon = worldTools::isDungeonMap();
    const std::optional<FormerMode>& former = formerMode;
    // Keeps the oldest mode that is unanswered: after 0, a request for 2 without a reply and then
    // one for 3, a refusal must lead back to 0 and not to 2.
    if (former && former->ofDungeons == isDungeon) return;
    // The open request was for the other kind of map. Its mode there goes back to the agreed one
    // before the record is used for this kind.
    if (former) pkModeOf(former->ofDungeons) = former->mode;  // whatever is agreed to now counts here
    formerMode = FormerMode{storedPkMode(), isDungeon};
}

void askForMode(GameWorld& world, u8 mode) {
    PkRequest& request = world.part<PkRequest>();
    // Without a reply, a waiting choice is sent after ten seconds. formerMode stays set, so a late
    // answer can still be settled.
    request.awaited.after(kPkReplySeconds, [&world] { askForNextMode(world); });
    // Has to precede the next line, which overwrites the very mode that is to be remembered.
    rememberMode();
    storedPkMode() = mode;
    KXSenderHandler::killReq(mode);
    world.resetPlayerInfoShow();
    if (MainUI* const hud = MainUI::getInstance()) hud->doPKButton();
}

void askForNextMode(GameWorld& world) {
    // Emptied before it is sent, so that a choice goes out once. Of several made during one
    // request, the last remains.
    if (const std::optional<u8> next = std::exchange(world.part<PkRequest>().nextMode, {})) askForMode(world, *next);
}

/// Answers the mode before the request.
std::optional<FormerMode> endRequest(GameWorld& world) {
    world.part<PkRequest>().awaited.stop();
    // Taking it also clears it, so the next request records its own starting point.
    return formerMode.take();
}

void onPkModeChanged(GameWorld& world, NetDataPackage&) {
    const std::optional<FormerMode> former = endRequest(world);
    if (former && former->ofDungeons != worldTools::isDungeonMap()) {  // it counts where he is now
        // Say he asked for 2 outside, where 0 was agreed, and the reply finds him in a dungeon:
        // pkMode returns to 0 and pkModeRaw becomes 2.
        storedPkMode() = std::exchange(pkModeOf(former->ofDungeons), former->mode);
        world.resetPlayerInfoShow();
    }
    if (MainUI* const hud = MainUI::getInstance()) hud->doPKButton();
    warn(announcementOf(storedPkMode()));
    // Last, because the mode that was just settled must be in the store when the next request
    // remembers it.
    askForNextMode(world);
}

void onPkModeRefused(GameWorld& world, u8) {
    if (const std::optional<FormerMode> former = endRequest(world)) {
        // Restores the mode of the kind of map where he asked, which needn't be the one where he
        // is now.
        pkModeOf(former->ofDungeons) = former->mode;
        world.resetPlayerInfoShow();
    }
    if (MainUI* const hud = MainUI::getInstance()) hud->doPKButton();
    askForNextMode(world);
}

void onPkModeSet(GameWorld& world, NetDataPackage& package) {
    const u8 mode = package.popAnByte();
    if (package.failed()) return;
    store().pkMode = mode;
    world.resetPlayerInfoShow();
    if (MainUI* const hud = MainUI::getInstance()) hud->doPKButton();
}

const WorldMessages kPkMessages{{0x5201, onPkModeChanged, onPkModeRefused}, {0x5202, onPkModeSet}};

}  // namespace

PkSelector::PkSelector(Widget ui) : ui_(ui) {
    ui["totalcontainers"].ignoreBounds();
    ui["pklist"].setOrder(1);  // above the board of buffs, which opens in the same place
    showList(false);
}

void PkSelector::enterMap() {
    UserData& player = store();
    // These two maps prescribe the mode, so it is set before storedPkMode is read below. The big
    // world marks it as changed, to have it announced; the arena sets camp without that.
    if (player.mapSubKind == map_sub_kind::kBigWorld || player.mapSubKind == map_sub_kind::kArena) {
        player.pkModeChanged = player.mapSubKind == map_sub_kind::kBigWorld;
        player.pkModeRaw = player.mapSubKind == map_sub_kind::kArena ? kCamp
                           : player.mapPkAllowed                     ? kGuildAndTeam
                                                                     : kPeace;
    }
    const int mode = storedPkMode();
    if (worldTools::isDungeonMap() || player.mapPkAllowed) {
        // The flag is cleared first, even in peace, so one change leads to one announcement at
        // most.
        if (std::exchange(player.pkModeChanged, false) && mode != kPeace) warn(announcementOf(mode));
    } else if (mode != kPeace) {
        warn(kPkEndsHere);
        // The stored mode survives a map without PK. Marking it as changed has it announced again
        // on the next map that allows it.
        player.pkModeChanged = true;
    }
    ui_["zhenying"].show(worldTools::isDungeonMap() && mode == kCamp);
    showStoredMode();
}

void PkSelector::showStoredMode() {
    // Peace is only displayed here; the stored mode isn't touched.
    const int mode = store().mapPkAllowed ? storedPkMode() : kPeace;
    if (mode >= kPkModes) return;
    // Camp is left out, so in that mode the three icons are hidden; enterMap shows "zhenying" for
    // it in dungeons. Single mode hides the icon of peace, but its entry stays checked.
    for (const int each : {kPeace, kGuildAndTeam, kFreeForAll}) {
        ui_[kPkLooks[each].icon].show(each == mode && !(each == kPeace && store().isInSingleMode()));
        ui_[kPkLooks[each].entry].check(each == mode);
    }
}

void PkSelector::showList(bool open) {
    ui_["pklist"].show(open);
    ui_["totalcontainers"].enable(open);  // takes the taps beside the list
}

bool PkSelector::touched(const std::string& widget) {
    for (int mode = 0; mode < kPkModes; ++mode) {
        if (widget == kPkLooks[mode].entry) {
            choose(mode);
            return true;
        }
        if (widget == kPkLooks[mode].icon) {
            // The icon is that of the current mode, so its index tells what he would be leaving.
            const std::optional<TextId> refusal = refusalOfList(mode);
            if (refusal)
                warn(*refusal);
            else
                showList(/*open=*/true);
            return true;
        }
    }
    if (widget == "totalcontainers") showList(false);
    if (widget == "zhenying") warn(kCampExplained);
    return widget == "totalcontainers" || widget == "zhenying";
}

void PkSelector::choose(int mode) {
    GameWorld* const world = running::world();
    if (!world) return;
    showList(false);
    const User& hero = *world->getUser();
    // A protected hero can't change his mode unless he is in camp. Showing the stored mode puts
    // the check mark back from the entry that was tapped.
    if (store().pkMode != kCamp && (hero.userPVPProtect() || hero.userReviveProtect())) return showStoredMode();
    PkRequest& request = world->part<PkRequest>();
    // The running timer stands for an open request. The new choice then waits, replacing an
    // earlier one, and the list goes on showing the mode already asked for.
    if (!request.awaited.isRunning()) return askForMode(*world, static_cast<u8>(mode));
    request.nextMode = static_cast<u8>(mode);
    showStoredMode();
}
