/*
 * Picks the items of the bag that may be sold and draws one of them into a cell, for the panels
 * that offer goods.
 */
#include "Classes/market/market_kit.h"

#include "Classes/items/item_slots.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

std::vector<PropItemDisplay*> sellableItems() {
    std::vector<PropItemDisplay*> items;
    if (const Pack* const bag = store().getPacksack())
        for (const auto& [slot, item] : bag->getItems())
            if (item && item->tradable && !item->locked) items.push_back(item.get());
    return items;
}

void showSellable(Widget canvas, const PropItemDisplay* item, std::function<void(const PropItemDisplay&)> onTap,
                  const char* action) {
    // Cells are reused, so one without an item has to be emptied of what it showed before.
    if (!item) return void(canvas.clear());
    // The tap keeps the id, not the pointer, and looks the item up again, because it may have left
    // the bag since the cell was drawn.
    ItemShow* const slot = showItem(canvas, item, [id = item->unitId, onTap = std::move(onTap)] {
        const Pack* const bag = store().getPacksack();
        if (const PropItemDisplay* const present = bag ? bag->getItemByUnitId(id) : nullptr) onTap(*present);
    });
    if (!slot) return;
    slot->setAction(action);
    slot->setNewIcon(item->newFlag);
}
