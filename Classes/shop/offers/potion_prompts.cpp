// The three ways to the quick potion purchase: the world's tick, a change of the bag, and the portrait.
#include <algorithm>

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/shop/offer_hooks.h"
#include "Classes/shop/offers/kx_hm_item_buy.h"
#include "Classes/store/lasting.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"

namespace {

constexpr u8 kPotionItemType = 2;
constexpr int kFewPotions = 20;

struct PotionStock {
    u8 subType;
    KXHMItemBuy::Offers UserData::*offers;
    PerRole<int> lastTotal = {};           // at the last change of the bag
    WeakLink<MenuController> queued = {};  // the offer of the periodic check
};
PotionStock potionStocks[] = {{19, &UserData::hpBuyItems}, {20, &UserData::mpBuyItems}};  // life goes first

/// Stacks are counted here, not potions.
bool isShortOf(const Pack& bag, const PotionStock& stock) {
    const KXHMItemBuy::Offers& offers = store().*stock.offers;
    const auto stacks = std::ranges::count_if(bag.getItems(), [&stock](const auto& entry) {
        return entry.second->itemType == kPotionItemType && entry.second->subType == stock.subType;
    });
    return !offers.empty() && stacks < offers.front().stockThreshold;
}

int totalOf(const Pack& bag, const PotionStock& stock) {
    int total = 0;
    for (const auto& [slot, item] : bag.getItems())
        if (item->subType == stock.subType) total += item->count;
    return total;
}

/// The offer of the periodic check waits behind the open panels.
void showBuyHpMenu(PotionStock& stock, bool fromPeriodicCheck) {
    const KXHMItemBuy::Offers& offers = store().*stock.offers;
    if (KXHMItemBuy::getInstance() || offers.empty() || !running::panels()) return;
    KXHMItemBuy* const popUp = KXHMItemBuy::createHMItemBuy(offers, fromPeriodicCheck);
    if (popUp && fromPeriodicCheck) stock.queued = popUp->link();
    running::panels()->setMenuController(popUp, /*closeCurrent=*/false, /*toFront=*/!fromPeriodicCheck);
}

void offerPotionsOnTick(GameWorld& world) {
    if (world.getEventFlag() != 0 || store().isInSingleMode()) return;
    const Pack* const bag = store().getPacksack();
    if (!bag || !KXHMItemBuy::_fastBuyHPMPFlag) return;
    for (PotionStock& stock : potionStocks)
        if (isShortOf(*bag, stock)) showBuyHpMenu(stock, /*fromPeriodicCheck=*/true);
}

/// Who has helped himself meanwhile is spared what still waits unseen.
void withdrawNeedlessOffers(const Pack& bag) {
    for (const PotionStock& stock : potionStocks)
        if (MenuController* const offer = stock.queued.get(); offer && !offer->isVisible() && !isShortOf(bag, stock))
            offer->setClosedEvent();
}

void offerPotionsOnBagChange(GameWorld&) {
    const Pack* const bag = store().getPacksack();
    if (bag) withdrawNeedlessOffers(*bag);
    if (!bag || !KXHMItemBuy::_fastBuyHPMPFlag20 || KXHMItemBuy::getInstance()) return;
    for (PotionStock& stock : potionStocks) {
        const int former = stock.lastTotal;
        const int total = totalOf(*bag, stock);
        stock.lastTotal = total;
        if (former > kFewPotions && total >= 1 && total <= kFewPotions)
            showBuyHpMenu(stock, /*fromPeriodicCheck=*/false);
    }
}

const HookFilling kPotionTick{worldHooks::doBuyHPTick, offerPotionsOnTick};
const HookFilling kPotionBagCheck{checkBuyHp, offerPotionsOnBagChange};
const PanelOpener kPotionsOpener{"KXHMItemBuy", [](const OpenerArgs&) {
                                     return KXHMItemBuy::createHMItemBuy(store().hpBuyItems, store().mpBuyItems);
                                 }};

}  // namespace
