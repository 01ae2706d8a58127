/*
 * Common rules for the goods of the malls: which currency they cost, which mark shows it, how much
 * of it the player has and how many purchases a limit still allows.
 */
#include "Classes/shop/mall/mall_tabs.h"

#include <algorithm>

#include "Classes/items/bag/bag_watch.h"
#include "Classes/net/records/shop/yq_shopping_detail_response.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

// The area wins over the goods: in area 2 even goods that can be exchanged cost money.
MallCurrency currencyOf(u16 areaId, const SHOPDETAIL& goods) {
    if (areaId == kMoneyArea) return MallCurrency::Money;
    return goods.canExchange ? MallCurrency::Lollipops : MallCurrency::Diamonds;
}

void showCurrency(Widget marks, MallCurrency currency) {
    marks["5"].show(currency == MallCurrency::Diamonds);
    marks["7"].show(currency == MallCurrency::Money);
    marks["8"].show(currency == MallCurrency::Lollipops);
}

s64 balanceOf(MallCurrency currency) {
    if (currency == MallCurrency::Money) return store().getMoney();
    if (currency == MallCurrency::Lollipops) return countInBag(kLollipopTemplate);
    return s64{store().getDiamond()} + store().getCrystal();
}

// With a limit of 5 and 7 bought, 5 - 7 = -2 becomes 0. A buyLimit of 0 gives 0 too, so callers
// sort out goods without a limit first.
int purchasesLeft(const SHOPDETAIL& goods) { return std::max(goods.buyLimit - goods.boughtCount, 0); }
