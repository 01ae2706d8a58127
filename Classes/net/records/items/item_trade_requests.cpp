/*
 * Writes the bodies of the discard, sell and buy requests, each being three fields that end with
 * the count.
 */
#include "Classes/net/records/items/item_trade_requests.h"

#include "Classes/net/records/wire_fields.h"

// Needed before sending, as all three fields start at 0.
void PacksackPropDiscardRequest::setDiscardInfo(u16 slot, u64 uid, u16 count) {
    slot_ = slot;
    uid_ = uid;
    count_ = count;
}

void PacksackPropDiscardRequest::write(NetDataPackage* package) { writeFields(package, slot_, uid_, count_); }

void NpcSaleRequest::write(NetDataPackage* package) { writeFields(package, npcId, uid, count); }

void NpcBuyRequest::write(NetDataPackage* package) { writeFields(package, npcId, goodsId, count); }
