/*
 * Decodes two lists of the same row type, one straight after the other, so their order alone tells
 * them apart.
 */
#include "Classes/net/records/shop/first_recharge_info_respone.h"

#include "Classes/net/records/wire_fields.h"

void FirstRechargeRewardItem::read(NetDataPackage* package) { readFields(package, value1, value2, value3, value4); }

void FirstRechargeInfoRespone::read(NetDataPackage* package) {
    readList<u8>(package, rewards);
    readList<u8>(package, moreRewards);
}
