/*
 * Reads either the dungeon list or the error text. The choice comes from success_, set at
 * construction, not from the package.
 */
#include "Classes/net/records/map/map_info_dugeon_response.h"

#include "Classes/net/records/wire_fields.h"

void MapInfoDugeonResponse::read(NetDataPackage* package) {
    if (success_) {
        readList<u16>(package, elements, [package](MapinfoElement& element) { element.readDungeon(package); });
    } else {
        readField(package, errorText);
    }
}
