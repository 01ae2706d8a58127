/*
 * Decodes three items and the numbers around them, in wire order.
 */
#include "Classes/net/records/items/kx_gem_comp_info_response.h"

#include "Classes/net/records/wire_fields.h"

void KXGemCompInfoResponse::read(NetDataPackage* package) {
    readFields(package, value1, item1, value2, item2, value3, value4, item3);
}
