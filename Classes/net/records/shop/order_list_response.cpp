/*
 * Decodes two values and then a list of item records.
 */
#include "Classes/net/records/shop/order_list_response.h"

#include "Classes/net/records/wire_fields.h"

void OrderListResponse::read(NetDataPackage* package) {
    readFields(package, value1, value2);
    readList<u8>(package, items);
}
