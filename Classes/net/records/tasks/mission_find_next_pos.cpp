/*
 * Reads a destination in two steps, the map and then the tile. In the conditional form a flag of 0
 * ends the reading there, and the later fields keep the values they had.
 */
#include "Classes/net/records/tasks/mission_find_next_pos.h"

#include "Classes/net/records/wire_fields.h"
#include "engine/base/log.h"

void MissionFindNextPos::read(NetDataPackage* package, bool conditional) {
    readField(package, hasTarget);
    if (conditional && !hasTarget) return;
    readFields(package, mapId, extra, name);
    if (!conditional) engine::logDebug("%s", name.c_str());
    readField(package, hasTile);
    if (conditional && !hasTile) return;
    readFields(package, tileX, tileY, targetId);
}
