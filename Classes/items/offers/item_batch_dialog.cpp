/*
 * Runs what the batch dialogs share: it opens the panel, offers a count up to the stack's size,
 * then passes the item's id and the chosen count to the subclass's send and closes.
 */
#include "Classes/items/offers/item_batch_dialog.h"

#include <algorithm>

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"

ItemBatchDialog::ItemBatchDialog(const PanelLayout& layout, const PropItemDisplay& item)
    : layout_(layout), itemId_(item.unitId), stack_(item.count) {}

bool ItemBatchDialog::init() {
    if (!open(layout_)) return false;
    count_.attach(ui);
    count_.setRange(0, stack_, stack_);
    onTap({{"bt1", &ItemBatchDialog::confirm}});
    return true;
}

/// The hero may have used some of the stack since the dialog opened.
void ItemBatchDialog::confirm() {
    const Pack* const bag = store().getPacksack();
    // With 10 chosen and 7 left, 7 are sent. If the bag or the item is gone, the chosen count goes
    // out as it is.
    const PropItemDisplay* const stack = bag ? bag->getItemByUnitId(itemId_) : nullptr;
    send(itemId_, stack ? std::min(count_.count(), int{stack->count}) : count_.count());
    setClosedEvent();
}
