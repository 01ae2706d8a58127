#pragma once

#include <string>
#include <vector>

#include "Classes/net/records/player_name.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// A member of the hero's team; also a nearby team, an application, or a nearby player. Each has its own reader, which
/// leaves the other fields as they are.
struct TeamInfo {
    void read(NetDataPackage* package);         // a member
    void readOffline(NetDataPackage* package);  // a member who isn't there
    void readNear(NetDataPackage* package);     // a nearby team, by its leader
    void readRequest(NetDataPackage* package);
    void readNearPlayer(NetDataPackage* package);
    /// One changed attribute. Unknown ones, and one that is cut short, change nothing.
    void update(NetDataPackage* package);

    bool isLeader = false;
    u32 roleId = 0;
    PlayerName name;
    u32 level = 0;
    u32 hp = 0;
    u32 maxHp = 0;
    u32 mp = 0;
    u32 maxMp = 0;
    u32 power = 0;
    bool certified = false;
    bool announceJoin = false;
    bool online = true;
    u8 portrait = 0;
    u8 memberCount = 0;  // of a nearby team
    s32 listSlot = -1;   // where it was appended to the team; not where it stands now
};

/// The hero's team without himself; a leader among them stands first. Only the functions below change it, and all else
/// about the team is asked of it.
inline std::vector<TeamInfo> g_vTeamInfo;

namespace team {

[[nodiscard]] TeamInfo* find(u32 roleId);  // null for a stranger; valid until the next change
[[nodiscard]] inline bool inTeam(u32 roleId) { return find(roleId) != nullptr; }
/// 0 when the hero leads, or has no team. A leader needn't be listed.
[[nodiscard]] u32 getTeamLeaderRoleId();

/// In place of the member with this id, or as a new one.
void put(const TeamInfo& member);
/// A member who is known only goes offline.
void putOffline(const TeamInfo& member);
/// The hero, or a member, who may be listed later.
void setLeader(u32 roleId);
void remove(u32 roleId);
void keepOnly(const std::vector<u32>& roleIds);
void ClearTeamInfo();

}  // namespace team

/// Whether the hero leads.
[[nodiscard]] inline bool g_bIsLeader() { return !g_vTeamInfo.empty() && team::getTeamLeaderRoleId() == 0; }
