/*
 * Decodes the gift card: its days, its state and, if the caller asks for a full card, how to buy
 * it.
 */
#include "Classes/net/records/shop/retailer_card.h"

#include "Classes/net/records/wire_fields.h"

void RetailerCardDay::read(NetDataPackage* package) {
    readFields(package, day, status, iconId, itemId, name, level, quality);
}

void RetailerCard::read(NetDataPackage* package, bool full) {
    readList<u8>(package, days);
    readField(package, state);
    // The package doesn't tell which form it has, so the caller must know. On a short card these
    // reads would eat into whatever follows.
    if (full) readFields(package, rechargeId, rechargeCardId, rechargePrice, rechargeAmount);
}
