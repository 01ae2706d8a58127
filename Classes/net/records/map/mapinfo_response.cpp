/*
 * Decodes a map's contents into one vector from three counted runs, or only an error text when
 * success_ is false.
 */
#include "Classes/net/records/map/mapinfo_response.h"

#include "Classes/net/records/wire_fields.h"

void MapinfoResponse::read(NetDataPackage* package) {
    objectCount = transferCount = 0;
    if (!success_) {
        readField(package, errorText_);
        return;
    }
    // The three runs share this vector, so it is emptied once, before the first. The counts then
    // tell the runs apart: with 5 objects and 2 transfer points, the dungeons start at index 5 + 2
    // = 7.
    elements.clear();
    readField(package, objectCount);
    readRows(package, objectCount, elements, [package](MapinfoElement& element) { element.readObject(package); });
    readField(package, transferCount);
    readRows(package, transferCount, elements, [package](MapinfoElement& element) { element.readTransfer(package); });
    readFields(package, width, height, hidesPkMark, extra);
    const u16 dungeonCount = package->popU16();
    readRows(package, dungeonCount, elements, [package](MapinfoElement& element) { element.readDungeon(package); });
}
