/*
 * Decodes the month card's state and days, then the list of cards on sale, whose count is a u16
 * where many shop lists have a u8.
 */
#include "Classes/net/records/shop/recharge_reponse.h"

#include "Classes/net/records/wire_fields.h"

void YQ_RECHARGE_ITEM::read(NetDataPackage* package) {
    readFields(package, id, cardType, recommended, price, amount, bonus, bonusKind, limitMark, iconIndex);
}

void RechargeReponse::read(NetDataPackage* package) {
    readFields(package, monthCardState, monthCardDays);
    readList<u16>(package, items);
}
