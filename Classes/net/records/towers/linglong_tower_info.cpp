/*
 * Reads the tower standing in wire order; a list is replaced only when it arrives whole, while the
 * plain fields are overwritten directly.
 */
#include "Classes/net/records/towers/linglong_tower_info.h"

#include "Classes/net/records/wire_fields.h"

void LingLong_Buff::read(NetDataPackage* package) { readFields(package, roleId, note); }

void LinglongTowerInfo::read(NetDataPackage* package) {
    readFields(package, floorsPassed, buffLevel, buffCooldown);
    // The template argument is the width of the count, not of the rows: two bytes here, one for
    // the values.
    readList<u16>(package, buffs);
    readField(package, refreshOnly);
    readList<u8>(package, values);
}
