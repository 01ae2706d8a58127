/*
 * Runs the item mall with its four tabs on top of Mall, and follows the player's two packs while
 * it is open. Each change in a pack refreshes the lollipop count. When a purchase is to be worn at
 * once, onPurchaseSent() notes its template, and updateItem() equips the item as it arrives in the
 * bag.
 */
#include "Classes/shop/mall/shopping.h"

#include <algorithm>

#include "Classes/items/item_codes.h"
#include "Classes/items/item_kinds.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/shop/offer_hooks.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"

namespace {

const PanelLayout kItemMallLayout{"pelk_shangcheng/ui_shangcheng1.gui.xml",
                                  {"goodsshowarea", "goodsshowarea1", "goodsshowarea2", "goodsshowarea3", "goods1",
                                   "goods2", "shangcb", "roleshow", "bbtnum", "backBtn"}};
const PanelOpener kItemMallOpener{"Shopping", [](const OpenerArgs&) { return Shopping::createShopping(); }};
const HookFilling kMallIsOpen{isMallOpen, [] { return Shopping::getInstance() != nullptr; }};

// Swiping has its own order, which differs from MallTab: the dress tab stands before the first hot
// one.
constexpr std::array kSwipeOrder{kDressTab, kFirstHotTab, kSecondHotTab, kExtraTab};

}  // namespace

Shopping::Shopping() = default;

// Otherwise the packs would keep a listener that no longer exists.
Shopping::~Shopping() { leavePacks(); }

bool Shopping::init() {
    if (!openMall(kItemMallLayout, /*atNpc=*/false, {kFirstHotTab, kDressTab, kSecondHotTab, kExtraTab})) return false;
    onTap({{"bbticon", [] { showItemDetail(kLollipopTemplate); }},
           {"shijianbtn1", [this](Widget button) { ui["sx2"].setText(button.text()); }}});
    onReply({{kNewBag, &Shopping::followPacks}, {kNewFashionBag, &Shopping::followPacks}});
    followPacks();
    return true;
}

void Shopping::itemAction(UIComponent* sender, ActionEvent* event) {
    // The event still goes on to Mall after the panel has been opened.
    if (event && event->action && event->action->toString() == "Push") openPanel("KXTwoDCode");
    Mall::itemAction(sender, event);
}

void Shopping::showTab(MallTab tab) {
    Mall::showTab(tab);
    ui["bbtdi"].show(tab == kDressTab);
}

void Shopping::onSwipe(bool toRight) {
    const auto place = static_cast<std::size_t>(std::ranges::find(kSwipeOrder, currentTab()) - kSwipeOrder.begin());
    // Adding size - 1 steps back without going below 0. From kDressTab at place 0, a swipe to the
    // right gives (0 + 3) % 4 = 3, kExtraTab, and one to the left gives 1, kFirstHotTab.
    showTab(kSwipeOrder[(place + (toRight ? kSwipeOrder.size() - 1 : 1)) % kSwipeOrder.size()]);
}

void Shopping::buyFromDressTab(const SHOPDETAIL& goods) {
    // Single pieces must fit the hero and skip the dialog even when buyWithDialog is set. Other
    // goods are bought directly only without that flag.
    if (goods.goodsKind == TryOn::kPiece) {
        if (!fitsHero(goods)) return;
    } else if (goods.buyWithDialog) {
        return showBuy(kDressTab, goods);
    }
    if (canPay(kDressTab, goods)) buyItem({kDressTab, goods.goodsId, 1});
}

int Shopping::countLimit(const SHOPDETAIL& goods) const {
    // purchasesLeft() gives 0 for goods without a limit, so they are told apart first. A limit of
    // 5 with 2 bought leaves 3, unless kMostAtOnce is lower.
    return goods.buyLimit == 0 ? kMostAtOnce : std::min(purchasesLeft(goods), kMostAtOnce);
}

void Shopping::onPurchaseDone(const PendingBuy& purchase) {
    goodsList().countPurchase(purchase.tab, purchase.goodsId, purchase.buyCount);
}

// ---- The bags ----

void Shopping::followPacks() {
    // Leaving first keeps a repeated call from listening twice, and lets go of packs that the
    // store has since replaced.
    leavePacks();
    for (Pack* const pack : {store().getPacksack(), store().getFashionPacksack()})
        if (pack) packs_.emplace_back(pack)->setListener(this);
    showLollipops();
}

void Shopping::leavePacks() {
    // The exchange empties packs_ before the loop, so a second call finds nothing to do.
    for (const auto& pack : std::exchange(packs_, {})) pack->removeListener(this);
}

void Shopping::updateItem(char op, PropItemDisplay* item, char) {
    showLollipops();
    // An empty autoEquipTemId_ differs from every tempId, so without a waiting purchase only the
    // lollipops are refreshed.
    if (item->tempId != autoEquipTemId_ || !running::panels() || running::panels()->getController() != this) return;
    // Equipping takes two events: the arrival sends the request, and the item's removal from the
    // bag ends the wait and redraws the role. The id must therefore outlast the first event.
    if (op == kItemAdded) KXSenderHandler::fashionEquipSelf(item->slot, item->unitId);
    if (op != kItemRemoved) return;
    autoEquipTemId_.reset();
    updateRole();
}

void Shopping::showLollipops() { ui["bbtnum"].setText(balanceOf(MallCurrency::Lollipops)); }
