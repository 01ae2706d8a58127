#pragma once

#include <array>
#include <unordered_map>

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

struct NpcInfo {
    u32 templateId = 0;
    u16 variant = 0;  // of the model, 0 to 3
    u16 modelId = 0;
    u16 scale = 100;  // percent
    ServerText name;
    ServerText title;
};

struct MonsterInfo {
    u32 templateId = 0;
    u16 attribute1 = 0;
    u8 attribute2 = 0;
    ServerText name;
    u16 value3 = 0;
    u16 modelId = 0;
    u16 scale = 100;  // percent
    ServerText title;
};

/// Of a player or a robot.
struct PlayerInfo {
    static constexpr std::size_t kSlots = 21;
    static constexpr std::size_t kWeaponSlot = 1;

    u32 roleId = 0;  // a player's
    u64 unitId = 0;  // a robot's
    PlayerName name;
    u8 nation = 0;
    u8 profession = 0;
    u8 gender = 0;
    u16 horseId = 0;
    s16 horseGrade = 0;
    u32 titleId = 0;
    ServerText extraText;
    PlayerName guildName;
    PlayerName coupleName;
    u32 coupleId = 0;
    std::array<u8, kSlots> slotKinds{};  // that of the weapon is its type
    std::array<u16, kSlots> equipment{};
    u32 robotWeaponId = 0;
    u32 robotWeaponType = 0;
    std::array<u32, 2> particleEffects{};  // 0: none
    u8 sameServer = 0;
    u8 avatar = 0;
    ServerText serverName;
    bool showFashion = false;
    u16 itemQuality = 0;  // the marker of what he has found, and its value
    u32 itemQualityValue = 0;
    u16 lastValue = 0;
    u8 certification = 0;
    u32 bigWorldFeat = 0;
    PlayerName serverTag;  // in brackets before the name
};

/// How units look: `world.part<Appearances>()`. The server describes each once a map, before the first unit that looks
/// so comes into view. Records stay where they are until removeAllInfo().
class Appearances {
  public:
    // The first description of a template holds. A message that is cut short adds nothing.
    void addNpcInfo(NetDataPackage& package);
    void addMonsterInfo(NetDataPackage& package);
    // A later one replaces what it names.
    void addPlayerInfo(NetDataPackage& package);
    void addRobotInfo(NetDataPackage& package);
    void removeAllInfo() { *this = {}; }

    std::unordered_map<u32, NpcInfo> npcs;          // by template
    std::unordered_map<u32, MonsterInfo> monsters;  // by template
    std::unordered_map<u32, PlayerInfo> players;    // by role id
    std::unordered_map<u64, PlayerInfo> robots;     // by unit id
};
