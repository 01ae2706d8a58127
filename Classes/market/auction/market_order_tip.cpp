/*
 * Asks the player to confirm an order and then sends it or cancels it. The type picks the layout,
 * the widget names and the request; the order is the dialog's own copy, so its numbers stay as
 * they were when it opened.
 */
#include "Classes/market/auction/market_order_tip.h"

#include "Classes/market/market_rules.h"
#include "Classes/net/kx_sender_handler.h"

namespace {

const PanelLayout kPublishTipLayout{"pelk_paimai/ui_sgtishikuang_1.gui.xml", {"sg_qrbtn_1", "sg_qxbtn_1"}};
const PanelLayout kCancelTipLayout{"pelk_paimai/ui_sgtishikuang_2.gui.xml", {"sg_qrbtn_2", "sg_qxbtn_2"}};

}  // namespace

bool MarketOrderTip::init() {
    if (!open(type_ == kPublish ? kPublishTipLayout : kCancelTipLayout)) return false;
    onTap({{"sg_qrbtn_#", &MarketOrderTip::confirm}, {"sg_qxbtn_#", [this] { leave(); }}});
    // The type is also the suffix of the widget names: publishing fills daojuname_1, cancelling
    // daojuname_2.
    ui.at("daojuname_", type_).setText(order_.itemName + " x" + std::to_string(order_.count));
    ui.at("yuanbaoshu_", type_).setText(orderRefund(order_.totalPrice, order_.count, order_.doneCount));
    return true;
}

void MarketOrderTip::confirm() {
    leave();
    // Publishing describes the order by item, count and total, whereas cancelling needs just the
    // id of an existing one.
    const auto publish = [this] { KXSenderHandler::addMarketOrder(order_.itemId, order_.count, order_.totalPrice); };
    const auto cancel = [this] { KXSenderHandler::cancelMarketOrder(order_.orderId); };
    if (type_ == kPublish)
        sendAndWait(kOrderPublishedReply, publish);
    else
        sendAndWait(kOrderCancelledReply, cancel);
}
