/*
 * Decodes the reply in wire order: two small values, a list whose rows read themselves, then a
 * closing number.
 */
#include "Classes/net/records/items/refining_materials_response.h"

#include "Classes/net/records/wire_fields.h"

void RefiningMaterials::read(NetDataPackage* package) {
    readFields(package, value1, value2, value3, text, value4, value5);
}

void RefiningMaterialsResponse::read(NetDataPackage* package) {
    readFields(package, value1, value2);
    readList<u8>(package, materials);
    readField(package, value3);
}
