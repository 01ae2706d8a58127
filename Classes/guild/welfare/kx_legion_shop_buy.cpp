/*
 * Asks how many of one kind of goods to buy or to stock, and sends the request. The goods are a
 * copy made on opening, so the price and the remainder shown follow the chosen count alone: 3 out
 * of 10 leaves 7.
 */
#include "Classes/guild/welfare/kx_legion_shop_buy.h"

#include "Classes/net/kx_sender_handler.h"

namespace {

const PanelLayout kGoodsCountLayout{"pelk_zongmenkeji/ui_zongmenshuliangshuru.gui.xml",
                                    {"wpmz", "wpmz1", "sxfsz", "zuo", "you", "jd2", "gd2", "dianjiquyu", "bt1", "bt2"}};

}  // namespace

bool KXLegionShopBuy::init() {
    if (!open(kGoodsCountLayout)) return false;
    ui["total"].disable();
    onTap({{"bt1", &KXLegionShopBuy::confirm}, {"bt2", &Panel::setClosedEvent}});
    ui["wpmz1"].setText(entry_.name);
    showCurrency(ui, restock_ ? eShopStock : eShopBuy);
    count_.attach(ui, {.label = "wpmz"}, [this](int count) {
        ui["sxfsz"].setText(count_.total(entry_.price));
        ui["jutishuzhi10"].setText(entry_.count - count);
    });
    count_.setRange(0, entry_.count, 1);
    return true;
}

void KXLegionShopBuy::showCurrency(Widget around, eShopType list) {
    around["shangpugongxian"].show(list == eShopBuy);
    around["jinhuozijin"].show(list == eShopStock);
}

void KXLegionShopBuy::confirm() {
    // Once closed, a further tap on the button sends nothing, so one dialog sends at most one
    // request.
    if (getClosed()) return;
    const auto send = restock_ ? KXSenderHandler::reqLegionShopItemStock : KXSenderHandler::reqLegionShopGetItem;
    // A count of zero just closes the dialog.
    if (count_.count() > 0) send(entry_.itemUid, static_cast<u16>(count_.count()), entry_.goodsId);
    setClosedEvent();
}
