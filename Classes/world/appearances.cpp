/*
 * Keeps what the server says about the looks of NPCs, monsters, players and robots, and answers
 * lookups from it. Each message goes through onAppearance() to the add method named in the table,
 * which reads the whole record before storing it, so a message cut short changes nothing. NPCs and
 * monsters keep their first description, while players and robots are updated over the record
 * already there. The GameWorld getters hand out pointers into the same maps, null when nothing is
 * known under the key.
 */
#include "Classes/world/appearances.h"

#include "Classes/world/game_world.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_messages.h"
#include "kxtek/net/net_data_package.h"

namespace {

template <class Records>
typename Records::mapped_type* findAppearance(Records& records, typename Records::key_type key) {
    const auto found = records.find(key);
    // The pointer stays good while other records are added, since an unordered_map doesn't move
    // its elements when it grows; erasing the record ends it.
    return found == records.end() ? nullptr : &found->second;
}

/// A copy of the record so far, with the name and what follows it in both messages.
PlayerInfo readPerson(const PlayerInfo* known, NetDataPackage& package) {
    // Fields that these messages don't bring, such as horseId and equipment, carry over from the
    // known record. Working on a copy keeps that record whole if the reading fails.
    PlayerInfo info = known ? *known : PlayerInfo();
    info.name = package.popString();
    info.nation = package.popAnByte();
    info.profession = package.popAnByte();
    info.gender = package.popAnByte();
    return info;
}

// The method is a template argument, so each table entry is a plain function with no state.
template <void (Appearances::*Add)(NetDataPackage&)>
void onAppearance(GameWorld& world, NetDataPackage& package) {
    (world.part<Appearances>().*Add)(package);
}

const WorldMessages kAppearanceMessages{
    {0x9002, onAppearance<&Appearances::addNpcInfo>},
    {0x9003, onAppearance<&Appearances::addMonsterInfo>},
    {kPlayerAppears, onAppearance<&Appearances::addPlayerInfo>},
    {kRobotAppears, onAppearance<&Appearances::addRobotInfo>},
};

}  // namespace

void Appearances::addNpcInfo(NetDataPackage& package) {
    // Braced initializers run from left to right, so the pops follow the order of the message.
    // Designators must keep the order of the struct, which ties its field order to that of the
    // message.
    NpcInfo info{.templateId = package.popU32(),
                 .variant = package.popU16(),
                 .modelId = package.popU16(),
                 .scale = package.popU16(),
                 .name = package.popString(),
                 .title = package.popString()};
    if (!package.failed()) npcs.try_emplace(info.templateId, info);
}

void Appearances::addMonsterInfo(NetDataPackage& package) {
    MonsterInfo info{.templateId = package.popU32(),
                     .attribute1 = package.popU16(),
                     .attribute2 = package.popAnByte(),
                     .name = package.popString(),
                     .value3 = package.popU16(),
                     .modelId = package.popU16(),
                     .scale = package.popU16(),
                     .title = package.popString()};
    // try_emplace leaves an existing record alone, so a repeated template changes nothing for
    // those who hold a pointer to it.
    if (!package.failed()) monsters.try_emplace(info.templateId, info);
}

void Appearances::addPlayerInfo(NetDataPackage& package) {
    const u32 roleId = package.popU32();
    PlayerInfo info = readPerson(findAppearance(players, roleId), package);
    info.roleId = roleId;
    info.sameServer = package.popAnByte();
    info.avatar = package.popAnByte();
    info.serverName = package.popString();
    // Only 1 turns it on; a 2 would count as off.
    info.showFashion = package.popAnByte() == 1;
    info.certification = package.popAnByte();
    info.serverTag = package.popString();
    // An existing record is assigned in place, so pointers handed out earlier stay valid and see
    // the new values.
    if (!package.failed()) players[roleId] = std::move(info);
}

void Appearances::addRobotInfo(NetDataPackage& package) {
    // Robots are filed under the 64-bit unit id and players under the 32-bit role id, so neither
    // map can stand in for the other.
    const u64 unitId = package.popUnitId();
    PlayerInfo info = readPerson(findAppearance(robots, unitId), package);
    info.unitId = unitId;
    info.robotWeaponId = package.popU32();
    info.robotWeaponType = package.popU32();
    for (u32& effect : info.particleEffects) effect = package.popU32();
    if (!package.failed()) robots[unitId] = std::move(info);
}

NpcInfo* GameWorld::getNpcMode(u32 templateId) { return findAppearance(part<Appearances>().npcs, templateId); }

MonsterInfo* GameWorld::getMonsterMode(u32 templateId) {
    return findAppearance(part<Appearances>().monsters, templateId);
}

PlayerInfo* GameWorld::getPlayerModeByRoleId(u32 roleId) { return findAppearance(part<Appearances>().players, roleId); }

// Searches the robots alone: a player's unit id finds nothing here.
PlayerInfo* GameWorld::getPlayerModeByUnitId(u64 unitId) { return findAppearance(part<Appearances>().robots, unitId); }

void GameWorld::setPlayerModePro(int roleId, u8 profession) {
    // Writes into the stored record. A role that hasn't been described is passed over, and robots
    // aren't reached this way.
    if (PlayerInfo* const info = getPlayerModeByRoleId(static_cast<u32>(roleId))) info->profession = profession;
}
