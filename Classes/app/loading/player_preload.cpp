/*
 * Reads the packets about players, robots and their equipment, gathers one record for each figure,
 * and then builds and dresses each figure once, so that its sheets are loaded before it appears.
 * The three kinds are read in a fixed order: equipment is only added to records that the first two
 * have made.
 */
#include "Classes/app/loading/player_preload.h"

#include <algorithm>

#include "Classes/net/socket_controller.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/world/world_codes.h"
#include "kxtek/net/net_data_package.h"

namespace {

/// The record with this id, or a new one.
template <class Id>
TempPlayerInfo& record(std::vector<TempPlayerInfo>& players, Id TempPlayerInfo::*key, Id id) {
    // The caller chooses the field to search by: role id for players, unit id for robots. A
    // repeated id updates its record instead of adding a second. The reference holds only until
    // the vector grows again.
    const auto known = std::find_if(players.begin(), players.end(), [&](const auto& p) { return p.*key == id; });
    if (known != players.end()) return *known;
    players.emplace_back().*key = id;
    return players.back();
}

void readLooks(TempPlayerInfo& player, NetDataPackage* package) {
    // The id has been taken already. The order is that of the packet, and the unused byte must be
    // taken too, or gender would be read from the wrong place.
    player.name = package->popString();
    player.nation = package->popAnByte();
    package->popAnByte();
    player.gender = package->popAnByte();
}

}  // namespace

void PlayerPreload::loadPlayerRes() {
    const auto each = [this](u16 code, void (PlayerPreload::*read)(NetDataPackage*)) {
        for (const auto& package : SocketController::getPackByType(code)) (this->*read)(package.get());
    };
    each(kPlayerAppears, &PlayerPreload::addPlayerInfo);
    each(kRobotAppears, &PlayerPreload::addRobotInfo);
    each(kEquipmentShown, &PlayerPreload::upDateEquip);
    for (const TempPlayerInfo& player : players_) loadPlayerEquip(player);
}

void PlayerPreload::addPlayerInfo(NetDataPackage* package) {
    readLooks(record(players_, &TempPlayerInfo::roleId, package->popU32()), package);
}

void PlayerPreload::addRobotInfo(NetDataPackage* package) {
    readLooks(record(players_, &TempPlayerInfo::unitId, package->popU64()), package);
}

void PlayerPreload::upDateEquip(NetDataPackage* package) {
    const u32 role = package->popU32();
    const auto player =
        std::find_if(players_.begin(), players_.end(), [&](const TempPlayerInfo& p) { return p.roleId == role; });
    // Equipment of a role that no packet announced is dropped.
    if (player == players_.end()) return;
    // The count comes from the packet; the check for failure ends the loop early when there are
    // fewer entries than it says.
    for (u8 left = package->popAnByte(); left > 0 && !package->failed(); --left) {
        // An entry takes ten bytes, of which only slot and item are used. All must be taken, as
        // the next entry and the mount follow directly.
        const std::size_t slot = package->popAnByte();
        package->popAnByte();
        package->popU16();
        const u16 item = package->popU16();
        package->popU32();
        // An unknown slot is skipped only after its entry was read in full, so the following ones
        // stay in step.
        if (slot < player->equipment.size()) player->equipment[slot] = item;
    }
    player->mount = package->popU16();
    player->mountValue = package->popU16();
}

/// The figure goes again; what stays are its sheets.
void PlayerPreload::loadPlayerEquip(const TempPlayerInfo& player) {
    PlayerSprite* const figure = PlayerSprite::initPlayerSprite(player.gender);
    // The default comes first, and then each slot is set from the record, also those that no
    // packet filled.
    figure->setDefaultEquip();
    for (std::size_t slot = 0; slot < player.equipment.size(); ++slot)
        figure->changeEquip(static_cast<int>(slot), player.equipment[slot]);
    // Read unsigned but passed on signed: 65535 becomes -1.
    figure->changeHorse(player.mount, static_cast<s16>(player.mountValue));
}
