/*
 * Decodes the places where an item can be had. The body is a count of blocks, each led by a type
 * byte that picks the list it fills.
 */
#include "Classes/net/records/items/item_drop_src.h"

#include "Classes/net/records/wire_fields.h"

/// A kind may come more than once.
template <class Source>
static void appendSources(NetDataPackage* package, std::vector<Source>& sources) {
    // Read apart and then appended, so that a second block of a kind adds to the first: 2 maps and
    // then 3 give 5.
    std::vector<Source> more;
    readList<u8>(package, more);
    sources.insert(sources.end(), more.begin(), more.end());
}

void sDropMapData::read(NetDataPackage* package) { readFields(package, mapName, mapId, tileX, tileY); }

void sMultiDungeonData::read(NetDataPackage* package) {
    readFields(package, dungeonId, name, mapId, tileX, tileY, requiredLevel);
}

void sItemDropSrc::read(NetDataPackage* package) {
    enum Block { kDailyMission, kFields, kShops, kDungeons, kActivities };
    *this = {};
    // A failed package ends the loop early, whatever the count still says.
    for (int blocks = package->popAnByte(); blocks > 0 && !package->failed(); --blocks) {
        const u8 type = package->popAnByte();
        if (type == kDailyMission) readField(package, dailyMissionTab);
        if (type == kFields) appendSources(package, fieldSrc);
        if (type == kShops) appendSources(package, shopSrc);
        if (type == kDungeons) appendSources(package, dungeonSrc);
        if (type == kActivities) appendSources(package, activitySrc);
        // Others have no body.
    }
}
