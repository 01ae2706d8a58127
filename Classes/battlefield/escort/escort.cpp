/*
 * Keeps the store's escort record in step with the server: each handler takes its fields from the
 * package and, where the escort list changes, tells the HUD tracker, or shows a short warning
 * instead. The table at the end of the namespace ties message codes to these handlers. The two
 * functions outside it serve the escort panels, one by drawing a cart of a given level and the
 * other by passing the stored escort mission to the tracker.
 */
#include "Classes/battlefield/escort/escort.h"

#include <algorithm>

#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/settings/colours.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/world/world_messages.h"

namespace {

constexpr struct {
    TextId name;
    int colour;
} titleInfo[] = {
    {{1, 81}, kSand}, {{1, 82}, kLeafGreen}, {{1, 83}, 0x00B7E5}, {{1, 84}, 0xAA04DD}, {{1, 85}, 0xEA9702}};
// The best level equals the number of rows above, so a new row raises it and calls for one more
// picture in showCart.
constexpr int kTopCart = std::size(titleInfo);

constexpr TextId kEscortIsNotOpen{6, 356};
constexpr TextId kEscortHasEnded{6, 357};
constexpr TextId kEscortsLeft{6, 358};
constexpr TextId kEscortIsInterrupted{6, 359};

void onEscortConfig(GameWorld&, NetDataPackage& package) {
    if (readWhole(&package, store().escortConfig)) hudTracker::listUpdate();
}

void onEscortState(GameWorld&, NetDataPackage& package) {
    EscortConfigListNotify& escort = *store().getEscortConfigList();
    // Taken before readWhole overwrites the state, so that the warning comes only on the step from
    // under way to interrupted and not again when the same state is repeated.
    const bool wasUnderWay = escort.escortState == kEscortUnderWay;
    if (!readWhole(&package, escort.escortKind, escort.escortState, escort.escortUsed, escort.escortMax)) return;
    hudTracker::listUpdate();
    if (wasUnderWay && escort.escortState == kEscortInterrupted) warn(kEscortIsInterrupted);
}

void onEscortPaused(GameWorld&, NetDataPackage& package) {
    EscortConfigListNotify& escort = *store().getEscortConfigList();
    if (readWhole(&package, escort.escortKind, escort.escortState)) hudTracker::listUpdate();
}

void onEscortsLeft(GameWorld&, NetDataPackage& package) {
    const u8 left = package.popAnByte();
    if (!package.failed()) warn(kEscortsLeft(left));
}
void onEscortNotOpen(GameWorld&, NetDataPackage&) { warn(kEscortIsNotOpen); }
void onEscortEnded(GameWorld&, NetDataPackage&) { warn(kEscortHasEnded); }
void onOwnCart(GameWorld&, NetDataPackage& package) {
    const u64 cartId = package.popU64();
    if (!package.failed()) store().setBiaocheId(cartId);
}

const WorldMessages kEscortMessages{
    {kEscortConfigured, onEscortConfig},
    {0x6A10, onEscortState},
    {0x6A13, onEscortPaused},
    {0x6A14, onEscortsLeft},
    {0x6A15},
    {0x6A19, onEscortNotOpen},
    {0x6A1A, onEscortEnded},
    {0x6A1B, onOwnCart},
};

}  // namespace

void showCart(Widget around, const char* titleLabel, int level) {
    // Keeps the index into titleInfo valid: level 0 becomes 1 and uses row 0, level 9 becomes 5
    // and uses row 4.
    level = std::clamp(level, 1, kTopCart);
    around[titleLabel].setText(titleInfo[level - 1].name).setColor(titleInfo[level - 1].colour);
    around["1"].show(level != kTopCart);
    around["2"].show(level == kTopCart);
    // Level 3 shows "a" number 3 and hides 1, 2 and 4. The top level hides all four, as "2" stands
    // in for them.
    for (int each = 1; each < kTopCart; ++each) around.at("a", each).show(each == level);
}

void walkToEscort() { hudTracker::clickEvent(store().getEscortConfigList()->getTaskMission()); }
