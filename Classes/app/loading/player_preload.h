#pragma once

#include <array>
#include <vector>

#include "Classes/net/records/player_name.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// Another player on the next map, and what he wears.
struct TempPlayerInfo {
    u32 roleId = 0;  // 0 for robots
    u64 unitId = 0;  // of robots
    PlayerName name;
    u8 nation = 0;
    u8 gender = 0;
    u16 mount = 0;
    u16 mountValue = 0;
    std::array<u16, 18> equipment{};  // by slot
};

/// Loads the figures of the players that are on the next map already. The server tells of them while the map loads, and
/// its packets wait for the game scene; this looks at copies. Only kept: nothing in the game uses it.
class PlayerPreload {
  public:
    void loadPlayerRes();
    [[nodiscard]] const std::vector<TempPlayerInfo>& getPlayers() const { return players_; }

  private:
    void addPlayerInfo(NetDataPackage* package);
    void addRobotInfo(NetDataPackage* package);
    void upDateEquip(NetDataPackage* package);
    static void loadPlayerEquip(const TempPlayerInfo& player);

    std::vector<TempPlayerInfo> players_;
};
