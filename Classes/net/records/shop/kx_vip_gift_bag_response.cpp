/*
 * Decodes a reply that is nothing but a list; a row is three numbers and a text.
 */
#include "Classes/net/records/shop/kx_vip_gift_bag_response.h"

#include "Classes/net/records/wire_fields.h"

void GiftBagDetaild::read(NetDataPackage* package) { readFields(package, value1, value2, value3, text); }

void KXVIPGiftBagResponse::read(NetDataPackage* package) { readList<u8>(package, giftBags); }
