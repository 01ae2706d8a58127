#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/store/hook.h"
#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

class Unit;

/// The context menu of a player on the map, for FunctionMenu to open in its style 5.
struct PlayerMenu {
    enum Entry { kChat, kLookAt, kBefriend = 3, kBlacklist, kInvite, kDismiss = 7, kMakeLeader, kFollow = 38 };

    std::vector<int> entries;
    std::string name;
    u32 roleId = 0;
    // Where it stands, if anywhere in particular.
    std::optional<engine::Point> touch;   // setXY
    std::optional<engine::Point> centre;  // setLayerCenter
};

/// What fights and their spoils ask of the features. Each fills its hooks from its own folder.
namespace combatHooks {

// ---- items: RoleBag, while it is open ----
inline constinit Hook<void()> showRoleAttrUpEffect;

// ---- social ----
inline constinit Hook<void(const PlayerMenu&)> openPlayerMenu;

// ---- script: the number by which the prologue's scripts know a gatherable; none for those of the server ----
inline constinit Hook<std::optional<int>(Unit*)> singleGatherId;

}  // namespace combatHooks
