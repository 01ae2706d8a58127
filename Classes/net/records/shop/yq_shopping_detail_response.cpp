/*
 * Decodes an area's name and its goods. One line of goods has two lists inside, the items and the
 * costume pieces, with plain fields before, between and after them.
 */
#include "Classes/net/records/shop/yq_shopping_detail_response.h"

#include "Classes/net/records/wire_fields.h"

void SHOPDETAIL_ITEM::read(NetDataPackage* package) { readFields(package, itemId, name, count); }

void SHOPDETAIL_EQUIP::read(NetDataPackage* package) { readFields(package, part, templateId, canTryOn); }

void SHOPDETAIL::read(NetDataPackage* package) {
    readFields(package, goodsId, name, quality, text4, value5, price2, price, value8, discount, iconId, flag11,
               value12);
    // The lists vary in length, so goodsKind and the fields behind the second list can be reached
    // only by reading both in full, even for goods that need neither.
    readList<u16>(package, items);
    readField(package, goodsKind);
    readList<u16>(package, equips);
    readFields(package, buyWithDialog, count, mountOffset, canBuy, canGift, levelLimit, soldCount, timeLimit,
               canExchange, gender, buyLimit, boughtCount, discountMark, hotMark);
}

void YQShoppingDetailResponse::read(NetDataPackage* package) {
    readField(package, areaName_);
    readList<u16>(package, goods);
}
