#include "Classes/items/offers/item_batch_dialog.h"

#include "Classes/net/records/items/prop_item_display.h"

ItemBatchDialog::ItemBatchDialog(const PanelLayout& layout, const PropItemDisplay& item)
    : layout_(layout), itemId_(item.unitId), stack_(item.count) {}

bool ItemBatchDialog::init() {
    if (!open(layout_)) return false;
    count_.attach(ui);
    count_.setRange(0, stack_, stack_);
    onTap({{"bt1", [this] {
                send(itemId_, count_.count());
                setClosedEvent();
            }}});
    return true;
}
