#include "Classes/net/records/items/item_drop_src.h"

#include "Classes/net/records/wire_fields.h"

void sDropMapData::read(NetDataPackage* package) { readFields(package, mapName, mapId, tileX, tileY); }

void sMultiDungeonData::read(NetDataPackage* package) {
    readFields(package, dungeonId, name, mapId, tileX, tileY, minLevel);
}

void sItemDropSrc::read(NetDataPackage* package) {
    *this = {};
    for (int blocks = package->popAnByte(); blocks > 0 && !package->failed(); --blocks) {
        const u8 type = package->popAnByte();
        if (type == 0) readField(package, dailyMissionId);
        if (type == 1) readList<u8>(package, fields);
        if (type == 2) readList<u8>(package, shops);
        if (type == 3) readList<u8>(package, dungeons);
        if (type == 4) readList<u8>(package, activities);
    }
}
