/*
 * Decodes a head of four fields, then two lists with u8 counts: first the items that come with a
 * place, then those without one.
 */
#include "Classes/net/records/items/kx_mount_material_response.h"

#include "Classes/net/records/wire_fields.h"

void KXContainerItemData::read(NetDataPackage* package) {
    readFields(package, value1, unitId, value2, name, bytes, shorts, values, value3, value4, value5, value6);
}

void KXMountMaterialResponse::Place::read(NetDataPackage* package) { readFields(package, place, item); }

void KXMountMaterialResponse::read(NetDataPackage* package) {
    readFields(package, value1, text, value2, value3);
    readList<u8>(package, places);
    readList<u8>(package, items);
}
