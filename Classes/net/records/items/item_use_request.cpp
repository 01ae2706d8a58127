/*
 * Builds and sends the request to use an item, and remembers the item's id for lastItemId.
 */
#include "Classes/net/records/items/item_use_request.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/lasting.h"

namespace {

PerLogin<u64> lastUsedItem;

}  // namespace

void ItemUseRequest::setUseInfo(u64 itemId, u64 targetId, u8 flag, u16 count) {
    itemId_ = itemId;
    targetId_ = targetId;
    flag_ = flag;
    count_ = count;
}

void ItemUseRequest::write(NetDataPackage* package) { writeFields(package, itemId_, targetId_, flag_, count_); }

void ItemUseRequest::send(u64 itemId, u64 targetId, u16 count) {
    ItemUseRequest request;
    request.setUseInfo(itemId, targetId, 0, count);
    KXSenderHandler::sendMessage(&request);
    // Only this path records the id, and without looking at an outcome; a request that is filled
    // and sent by hand leaves it unchanged.
    lastUsedItem = itemId;
}

u64 ItemUseRequest::lastItemId() { return lastUsedItem; }
