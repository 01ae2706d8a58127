/*
 * Opens the dialog for using several of a stack and sends the chosen count as a use request.
 */
#include "Classes/items/offers/kx_item_batch_use.h"

#include "Classes/items/item_codes.h"
#include "Classes/net/records/items/item_use_request.h"
#include "Classes/store/user_data.h"

namespace {

const PanelLayout kBatchUseLayout{"pelk_jiaose/ui_shiyong.gui.xml", {"jszjsr", "bt1", "close"}};

}  // namespace

KXItemBatchUse* KXItemBatchUse::createItemBatchUse(const PropItemDisplay* item) {
    return getInstance() || !item ? getInstance() : initPanel(new KXItemBatchUse(*item));
}

KXItemBatchUse::KXItemBatchUse(const PropItemDisplay& item) : ItemBatchDialog(kBatchUseLayout, item) {}

void KXItemBatchUse::send(u64 itemId, int count) const {
    // Either of the two replies ends the wait, as a use can be answered by one or the other. The
    // count is sent as 16 bits.
    sendAndWait({kUseReply, kGiftCardReply},
                [&] { ItemUseRequest::send(itemId, store().unitId, static_cast<u16>(count)); });
}
