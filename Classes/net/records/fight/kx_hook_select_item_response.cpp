/*
 * Reads the potions with a lambda, which sets the order of a SimpleItem's fields for this message
 * here.
 */
#include "Classes/net/records/fight/kx_hook_select_item_response.h"

#include "Classes/net/records/wire_fields.h"

void KXHookSelectItemResponse::read(NetDataPackage* package) {
    readList<u32>(package, items, [package](SimpleItem& item) {
        readFields(package, item.itemId, item.itemNumber, item.itemName, item.quality, item.iconId);
    });
}
