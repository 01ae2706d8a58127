/*
 * Lets the player choose how many of a stack to sell or use and sends the request. A factory makes
 * the dialog, init ties the button to the subclass's send, and the dialog closes right after
 * sending.
 */
#include "Classes/items/offers/item_batch_dialogs.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/item_use_request.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/user_data.h"

namespace {

const PanelLayout kBatchSaleLayout{"pelk_jiaose/ui_chushou.gui.xml", {"jszjsr", "bt1", "close"}};
const PanelLayout kBatchUseLayout{"pelk_jiaose/ui_shiyong.gui.xml", {"jszjsr", "bt1", "close"}};
constexpr u16 kBatchUsed = 0x2A01;

}  // namespace

// Takes the id and the count out of the item and keeps no pointer to it. The layout is kept by
// reference, so it must outlive the dialog.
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

KXItemBatchSale* KXItemBatchSale::createItemBatchSale(const PropItemDisplay* item) {
    // An open dialog is returned with its own item, even if another one is passed. No item and no
    // open dialog give null.
    return getInstance() || !item ? getInstance() : initPanel(new KXItemBatchSale(*item));
}

KXItemBatchSale::KXItemBatchSale(const PropItemDisplay& item) : ItemBatchDialog(kBatchSaleLayout, item) {}

void KXItemBatchSale::send(u64 itemId, int count) const {
    KXSenderHandler::reqPackSaleItem(itemId, static_cast<u32>(count));
}

KXItemBatchUse* KXItemBatchUse::createItemBatchUse(const PropItemDisplay* item) {
    return getInstance() || !item ? getInstance() : initPanel(new KXItemBatchUse(*item));
}

KXItemBatchUse::KXItemBatchUse(const PropItemDisplay& item) : ItemBatchDialog(kBatchUseLayout, item) {}

void KXItemBatchUse::send(u64 itemId, int count) const {
    // The count travels as 16 bits, so it has to stay below 65536.
    sendAndWait(
        kBatchUsed, [&] { ItemUseRequest::send(itemId, store().unitId, static_cast<u16>(count)); }, OnRefusal::Ignore);
}
