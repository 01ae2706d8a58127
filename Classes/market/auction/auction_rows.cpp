/*
 * Puts an entry's item and name into a goods row; a row without a slot in "tb" still gets the
 * name, but no tap handler.
 */
#include "Classes/market/auction/auction_rows.h"

#include "Classes/items/item_slots.h"
#include "Classes/market/auction/auction_records.h"

void showAuctionGoods(Widget row, const AuctionItemInfoReponse& entry, std::function<void()> onItemTap,
                      const char* action) {
    const PropItemDisplay& item = *entry.item;
    if (ItemShow* const slot = slotIn(row["tb"])) {
        slot->setShowNumPic();
        slot->updateItem(item.iconId, item.count, item.quality, 0, 0);
        slot->setOnTap(std::move(onItemTap), action);
    }
    showItemName(row["z1"], item.name, item.quality);
}
