/*
 * Decodes two items with a value each, one more value, then the pairs.
 */
#include "Classes/net/records/items/gem_change_info_response.h"

#include "Classes/net/records/wire_fields.h"

void GemChangeInfoResponse::read(NetDataPackage* package) {
    readFields(package, item1, value1, item2, value2, value3);
    readList<u8>(package, pairs);
}
