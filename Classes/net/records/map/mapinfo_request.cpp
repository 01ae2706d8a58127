/*
 * Writes the three-field body, which the dungeon-only request inherits under another code.
 */
#include "Classes/net/records/map/mapinfo_request.h"

#include "Classes/net/records/wire_fields.h"

void MapinfoRequest::write(NetDataPackage* package) { writeFields(package, taskFlag, mapId, dungeonId); }
