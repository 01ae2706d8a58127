/*
 * Decodes two values and a list of orders, where an order has a whole item record between its id
 * and its other fields.
 */
#include "Classes/net/records/shop/published_order_response.h"

#include "Classes/net/records/wire_fields.h"

void OrderFormItem::read(NetDataPackage* package) {
    readFields(package, id, item, extra, text, quantity, value, price, extra1, extra2);
}

void PublishedOrderResponse::read(NetDataPackage* package) {
    readFields(package, value1, value2);
    readList<u8>(package, orders);
}
