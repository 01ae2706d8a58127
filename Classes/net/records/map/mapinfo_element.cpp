/*
 * Fills one map element from one of three wire forms. They share fields but not widths:
 * coordinates are single bytes for objects and transfer points, but 16 bits for dungeons.
 */
#include "Classes/net/records/map/mapinfo_element.h"

#include "Classes/net/records/wire_fields.h"

void MapinfoElement::readObject(NetDataPackage* package) {
    readField(package, id);
    // The members popped by hand are s32 and wider than their wire form, so the width has to be
    // given here.
    kind = package->popAnByte();
    readField(package, npcFlags);
    level = package->popU16();
    readField(package, name);
    x = package->popAnByte();
    y = package->popAnByte();
}

void MapinfoElement::readTransfer(NetDataPackage* package) {
    // Not on the wire: the list in which the element stands tells its kind.
    kind = 1000;
    x = package->popAnByte();
    y = package->popAnByte();
    readField(package, name);
}

void MapinfoElement::readDungeon(NetDataPackage* package) {
    kind = 5;
    readFields(package, dungeonId, countShown, name, firstCount, secondCount, active, actionId);
    x = package->popU16();
    y = package->popU16();
    readFields(package, highlight, recommended);
}
