/*
 * Reads a tier and its rewards in packet order, stepping over two 32-bit values between amount and
 * discount.
 */
#include "Classes/shop/recharge/recharge_items.h"

#include "Classes/net/records/wire_fields.h"

void RewardItems_Recharge::read(NetDataPackage* package) { readFields(package, uid, itemId, count, quality, isNew); }

void RechargeItems::read(NetDataPackage* package) {
    std::array<u32, 2> unused{};
    readFields(package, id, cardType, price, amount, unused, discount, offerFlag, recommended);
    readList<u8>(package, rewards);
}
