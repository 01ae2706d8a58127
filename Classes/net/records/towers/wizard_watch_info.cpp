/*
 * Reads both sides of a match in turn, each a count byte and its players; a side that is cut short
 * keeps its old list.
 */
#include "Classes/net/records/towers/wizard_watch_info.h"

#include "Classes/net/records/wire_fields.h"

void player_Info::read(NetDataPackage* package) {
    readFields(package, roleId, name, gender, fightPower, weaponType, appearanceA, appearanceB, level);
}

void WizardWatchInfo::read(NetDataPackage* package) {
    readList<u8>(package, firstSide);
    readList<u8>(package, secondSide);
}
