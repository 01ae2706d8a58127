/*
 * Decodes a list with a u8 count, each entry through SimpleItem_UnitId::read.
 */
#include "Classes/net/records/items/item_list_response.h"

#include "Classes/net/records/wire_fields.h"

void SimpleItem_UnitId::read(NetDataPackage* package) { readFields(package, unitId, value1, value2, value3, value4); }

void ItemListResponse::read(NetDataPackage* package) { readList<u8>(package, items); }
