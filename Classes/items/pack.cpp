/*
 * Keeps a pack's items by slot, so a change finds its place through the item's own slot number.
 */
#include "Classes/items/pack.h"

#include "Classes/net/records/items/prop_item_display.h"

Pack::Pack(s16 packSize, char packKind) : packSize_(packSize), packKind_(packKind) {}

Pack::~Pack() = default;

void Pack::updateItem(char op, PropItemDisplay* item) {
    if (op == 0 || op == 2) items_[item->slot] = item;
    if (op == 1) items_.erase(item->slot);
}

PropItemDisplay* Pack::getItem(int slot) const {
    // A lookup with find adds no empty entry for a free slot.
    const auto found = items_.find(slot);
    return found == items_.end() ? nullptr : found->second.get();
}
