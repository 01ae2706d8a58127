#pragma once

#include <map>
#include <optional>
#include <string>

#include "Classes/net/records/player_name.h"
#include "kxtek/base/int_types.h"

/// A player of the arena.
struct SimplePlayerInfo {
    u32 roleId = 0;
    int gender = 0;
    int profession = 0;
    PlayerName name;
    int side = 0;  // 1 is red
};

/// Who fights on which side in the arena: a part of the world.
struct TeamBattle {
    [[nodiscard]] std::optional<int> sideOf(u32 roleId) const {
        const auto player = players.find(roleId);
        return player == players.end() ? std::nullopt : std::optional(player->second.side);
    }

    std::map<u32, SimplePlayerInfo> players;  // by role id
};
