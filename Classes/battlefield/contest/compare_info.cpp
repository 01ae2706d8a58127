/*
 * Reads a contest record in wire order: its state, both players, the looks of a robot if there is
 * one, and the two lists of awards.
 */
#include "Classes/battlefield/contest/compare_info.h"

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/wire_fields.h"

void CompareAwardItem::read(NetDataPackage* package) { readFields(package, itemUid, count, iconId); }

void ComparePlayerInfo::read(NetDataPackage* package) {
    // Read and dropped, so that the fields after it are taken from the right place.
    u64 unused = 0;
    readFields(package, outcome, roleId, name, value0, unused, value1, value2, info);
}

void CompareInfo::read(NetDataPackage* package) {
    readFields(package, state, compareId, kind, player1, player2);
    if (package->popAnByte() == 1) readRobotLooks(package);
    readList<u8>(package, firstAwards);
    readList<u8>(package, secondAwards);
}

/// He wears a weapon, and nothing else.
void CompareInfo::readRobotLooks(NetDataPackage* package) {
    constexpr u8 kWeaponPart = 1;
    const auto weapon = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay);
    u8 gender = 0;
    readFields(package, gender, weapon->subType, weapon->appearanceId);
    weapon->part = kWeaponPart;

    // The looks are already off the package here, so the awards that follow are read correctly
    // even if neither player is a robot. Both players must have been read before, as that is what
    // fills info.
    ComparePlayerInfo& robot = player1.roleId == 0 ? player1 : player2;
    if (robot.roleId != 0) return;
    robot.info->gender = gender;
    robot.info->equipment = {{kWeaponPart, weapon}};
}
