/*
 * Reads team records from packages and keeps the list of the hero's team together with the id of
 * its leader. A reader fills a TeamInfo, then put or putOffline brings it into the list; both go
 * through setLeader when the record is the leader's. The leader's id is kept apart from the list,
 * because the hero himself may lead or the leader may be listed later.
 */
#include "Classes/store/team_info.h"

#include <algorithm>

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/lasting.h"
#include "Classes/store/running.h"

void TeamInfo::read(NetDataPackage* package) {
    isLeader = package->popAnByte() != 0;
    readFields(package, roleId, name);
    level = package->popU16();
    readFields(package, hp, maxHp, mp, maxMp, portrait, power);
    certified = package->popAnByte() != 0;
    readField(package, announceJoin);
}

void TeamInfo::readOffline(NetDataPackage* package) {
    readFields(package, roleId, name);
    level = package->popU16();
    readFields(package, portrait, power);
    certified = package->popAnByte() != 0;
    // hp, mp and their maxima aren't in this form and keep what they had.
    online = false;
}

void TeamInfo::readNear(NetDataPackage* package) {
    readFields(package, roleId, name);
    level = package->popU16();
    readFields(package, power, memberCount, portrait);
}

void TeamInfo::readRequest(NetDataPackage* package) {
    readFields(package, roleId, name);
    level = package->popU16();
    readFields(package, power, portrait);
}

void TeamInfo::readNearPlayer(NetDataPackage* package) { readFields(package, roleId, name, level, power, portrait); }

void TeamInfo::update(NetDataPackage* package) {
    static constexpr std::pair<u16, u32 TeamInfo::*> kAttributes[] = {
        {5, &TeamInfo::hp},    {6, &TeamInfo::maxHp},   {7, &TeamInfo::mp},
        {8, &TeamInfo::maxMp}, {300, &TeamInfo::level}, {301, &TeamInfo::power},
    };
    u16 kind = 0;
    u32 value = 0;
    u16 unused = 0;
    readFields(package, kind, value, unused);
    // Checked before anything is written, so that a value cut short doesn't reach a member.
    if (package->failed()) return;
    for (const auto& [number, field] : kAttributes)
        if (number == kind) this->*field = value;
}

namespace team {
namespace {

u32 leaderId = 0;  // as the server has told it, whether he is listed or not; 0 if it hasn't

// The server names the members again once the hero is on his map.
const ForgottenWith kTeamLifetime{Lifetime::Login, &ClearTeamInfo};

}  // namespace

TeamInfo* find(u32 roleId) {
    for (TeamInfo& member : g_vTeamInfo)
        if (member.roleId == roleId) return &member;
    return nullptr;
}

// The hero isn't in the list, so his own leadership shows as 0, just as an unknown leader does.
u32 getTeamLeaderRoleId() { return leaderId == ownRoleId() ? 0 : leaderId; }

void put(const TeamInfo& member) {
    TeamInfo* const known = find(member.roleId);
    // Taken before the list grows: a new member gets the old size, 2 after two others, and a known
    // one keeps his number when the record replaces him.
    const s32 slot = known ? known->listSlot : static_cast<s32>(g_vTeamInfo.size());
    TeamInfo& listed = known ? *known : g_vTeamInfo.emplace_back();
    listed = member;
    listed.listSlot = slot;
    // setLeader may move the entries, so `listed` mustn't be used after it. A leader whose record
    // no longer says so leaves the team without a known one.
    if (member.isLeader)
        setLeader(member.roleId);
    else if (member.roleId == leaderId)
        leaderId = 0;
}

void putOffline(const TeamInfo& member) {
    // For a known member the rest of the new record is dropped, and his last figures stay.
    TeamInfo* const known = find(member.roleId);
    (known ? *known : g_vTeamInfo.emplace_back(member)).online = false;
    // Run again with the same id, because this leader may have been appended just now and belongs
    // in front.
    if (member.roleId == leaderId) setLeader(leaderId);
}

void setLeader(u32 roleId) {
    leaderId = roleId;
    for (TeamInfo& member : g_vTeamInfo) member.isLeader = member.roleId == roleId;
    // A swap, not a shift: A, B, C with C as leader becomes C, B, A. Pointers from an earlier find
    // then show another member.
    if (TeamInfo* const leader = find(roleId)) std::swap(*leader, g_vTeamInfo.front());
}

void remove(u32 roleId) {
    std::erase_if(g_vTeamInfo, [roleId](const TeamInfo& member) { return member.roleId == roleId; });
    // While others remain, leaderId stays as it is; only an empty team forgets it.
    if (g_vTeamInfo.empty()) ClearTeamInfo();
}

void keepOnly(const std::vector<u32>& roleIds) {
    std::erase_if(g_vTeamInfo, [&](const TeamInfo& member) {
        // An empty roleIds removes everybody, and the leader with them.
        return std::find(roleIds.begin(), roleIds.end(), member.roleId) == roleIds.end();
    });
    if (g_vTeamInfo.empty()) ClearTeamInfo();
}

void ClearTeamInfo() {
    g_vTeamInfo.clear();
    leaderId = 0;
}

}  // namespace team
