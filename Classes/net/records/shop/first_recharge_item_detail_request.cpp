/*
 * Writes the request's body, which is the item id alone.
 */
#include "Classes/net/records/shop/first_recharge_item_detail_request.h"

#include "Classes/net/records/wire_fields.h"

void FirstRechargeItemDetailRequest::write(NetDataPackage* package) { writeField(package, itemId); }
