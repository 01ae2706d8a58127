/*
 * Sells further slots for lollipops: the player picks a number, sees its cost beside the lollipops
 * in his bag, and sends the purchase. The server's reply closes the panel, and MarketSellPage adds
 * the slots. slots_ is a copy taken at opening.
 */
#include "Classes/market/auction/sale_slot_purchase.h"

#include "Classes/app/game_scene.h"
#include "Classes/market/market_rules.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/shop/mall/mall_tabs.h"

namespace {

const PanelLayout kSlotPurchaseLayout{"pelk_paimai/ui_jssx.gui.xml", {"kcnum", "yynum", "xiaohaonum", "bt1", "close"}};

int lollipopsInBag() { return countInBag(kLollipopTemplate); }

}  // namespace

bool SaleSlotPurchase::init() {
    if (!open(kSlotPurchaseLayout)) return false;
    onTap({{"bt1", &SaleSlotPurchase::buy}});
    onReply({{kReply, &Panel::setClosedEvent}});
    count_.attach(ui, {.label = "kcnum"}, [this](int) { setNeedBBTang(); });
    count_.setRange(0, slots_.leftToBuy(), 1);
    showLollipops();
    return true;
}

void SaleSlotPurchase::showLollipops() const { ui["yynum"].setText(lollipopsInBag()); }

void SaleSlotPurchase::setNeedBBTang() const { ui["xiaohaonum"].setText(cost()); }

// The cost depends on the slots bought earlier as well as on the number chosen now.
int SaleSlotPurchase::cost() const { return GetNeedBBTangCount(slots_.boughtExtraSlots, count_.count()); }

void SaleSlotPurchase::buy() {
    if (count_.count() == 0) return setClosedEvent();
    // Too few lollipops lead to the sharing panel, and no request is sent.
    if (lollipopsInBag() < cost()) return GameScene::getInstance()->showShareLollipopUI();
    requestQuietly(kReply, [this] { KXSenderHandler::onBBTangKC(static_cast<u16>(count_.count())); });
}
