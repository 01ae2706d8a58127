#include "Classes/items/offers/kx_item_batch_sale.h"

#include "Classes/items/detail/item_detail.h"
#include "Classes/net/kx_sender_handler.h"

namespace {

const PanelLayout kBatchSaleLayout{"pelk_jiaose/ui_chushou.gui.xml", {"jszjsr", "bt1", "close"}};

}  // namespace

KXItemBatchSale* KXItemBatchSale::createItemBatchSale(const PropItemDisplay* item) {
    return getInstance() || !item ? getInstance() : initPanel(new KXItemBatchSale(*item));
}

KXItemBatchSale::KXItemBatchSale(const PropItemDisplay& item) : ItemBatchDialog(kBatchSaleLayout, item) {}

void KXItemBatchSale::send(u64 itemId, int count) const {
    // The detail that has opened it waits for the reply, though the bag may lose the item before.
    if (ItemDetail* const detail = ItemDetail::nearestOf(getControllerMenuManage()))
        detail->doSell(static_cast<u32>(count));
    else
        KXSenderHandler::reqPackSaleItem(itemId, static_cast<u32>(count));
}
