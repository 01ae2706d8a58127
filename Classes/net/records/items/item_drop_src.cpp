#include "Classes/net/records/items/item_drop_src.h"

#include "Classes/net/records/wire_fields.h"

/// A kind may come more than once.
template <class Source>
static void appendSources(NetDataPackage* package, std::vector<Source>& sources) {
    std::vector<Source> more;
    readList<u8>(package, more);
    sources.insert(sources.end(), more.begin(), more.end());
}

void sDropMapData::read(NetDataPackage* package) { readFields(package, mapName, mapId, tileX, tileY); }

void sMultiDungeonData::read(NetDataPackage* package) {
    readFields(package, dungeonId, name, mapId, tileX, tileY, minLevel);
}

void sItemDropSrc::read(NetDataPackage* package) {
    *this = {};
    for (int blocks = package->popAnByte(); blocks > 0 && !package->failed(); --blocks) {
        const u8 type = package->popAnByte();
        if (type > 4) return;  // nobody knows where its body ends
        if (type == 0) readField(package, dailyMissionId);
        if (type == 1) appendSources(package, fields);
        if (type == 2) appendSources(package, shops);
        if (type == 3) appendSources(package, dungeons);
        if (type == 4) appendSources(package, activities);
    }
}
