/*
 * Runs the merchant's panel: two lists of goods, the player's merit, a countdown and the way from
 * a tap to a purchase. Opening it asks for the goods, and onGoods() fills both lists and picks one
 * of three clock states, which set the selling flag that buy() checks. Goods of the first list go
 * through the count dialog to a question, those of the second straight to the question. A yes
 * leads to buy(), and onBought() then corrects the stored goods, their row and the merit without
 * asking for the lists again.
 */
#include "Classes/battlefield/big_world/big_world_black_market.h"

#include <algorithm>
#include <limits>

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/figures/figure_stage.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/figures/role_show.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/big_world_shop_time.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_texts.h"

namespace {

const PanelLayout kBlackMarketLayout{"pelk_dashijie/ui_shangcheng.gui.xml",
                                     {"goodsshowarea", "goods1", "t3", "t4", "bdgongxunshuzhi", "backBtn"}};
const PanelLayout kMeritCountLayout{"pelk_shangcheng/ui_goumai1.gui.xml", {"wpmz1", "sxfsz", "wpmz", "bt1", "bt2"}};
const PanelOpener kBlackMarketOpener{"BigWorldBlackMarket",
                                     [](const OpenerArgs&) { return BigWorldBlackMarket::node(); }};

constexpr TextId kReallyBuyGoods{34, 2};
constexpr TextId kReallyBuyFromMarket{34, 3};
constexpr TextId kTooLittleMerit{34, 4};
constexpr TextId kShopIsShut{34, 7};
constexpr TextId kSaleBeginsIn{34, 8};
constexpr TextId kSaleEndsIn{34, 11};
constexpr TextId kGoodsAreBought{34, 24};

enum BlackMarketCode : u16 { kGoodsListed = 0x5414, kGoodsBought = 0x5416 };
constexpr Grid kGoodsGrid{.columns = 3, .gap = {6, 9}, .origin = {10, 5}};
constexpr Grid kMarketGrid{.columns = 3, .gap = {3, 9}, .origin = {4, 5}};

Text shopClock(int seconds) { return Text(fullClockText(seconds)); }

// Null when the list has no such id. The pointer leads into the vector, so it must not be kept
// past the next reply that replaces the list.
template <class Goods>
Goods* goodsWithId(std::vector<Goods>& list, u32 id) {
    const auto found = std::ranges::find(list, id, &Goods::id);
    return found == list.end() ? nullptr : &*found;
}

template <class Goods>
void showGoods(Widget cell, const Goods& goods, int quality) {
    // The id on the row is what onBought() later finds it by.
    setRowId(cell, goods.id);
    cell["1"].setText(goods.name);
    cell["9"].setText(goods.price);
    showReward(cell["goodsicon1"], {goods.id, static_cast<int>(goods.iconId), 1, quality, Reward::kByTemplate});
}

}  // namespace

BigWorldBlackMarket* BigWorldBlackMarket::node() {
    return getInstance() ? getInstance() : initPanel(new BigWorldBlackMarket);
}

// Each pass swaps the cheapest of the rest to its place: 5, 3, 4 becomes 3, 5, 4 and then 3, 4, 5.
// A swap over a distance can turn equal goods round: with 5a, 5b, 3 the result is 3, 5b, 5a.
void BigWorldBlackMarket::sortShopItem(std::vector<bigworldshopitems>& goods) {
    for (auto place = goods.begin(); place != goods.end(); ++place)
        for (auto other = place; other != goods.end(); ++other)
            if (place->price > other->price) std::iter_swap(place, other);
}

bool BigWorldBlackMarket::init() {
    setGrowing();
    if (!openFullScreen(kBlackMarketLayout)) return false;
    onTap({{"titlebutton#", &BigWorldBlackMarket::showTab}, {"bt2", [this] { dialog_.hide(); }}});
    onReply({{kGoodsListed, &BigWorldBlackMarket::onGoods}, {kGoodsBought, &BigWorldBlackMarket::onBought}});
    ui.makeTabs({"titlebutton1", "titlebutton3"});
    ui["mainmenu"].show();
    // The two goods widgets are the patterns that onGoods() gives to fillRows, so they don't show
    // themselves.
    ui.hideAll({"titlebutton3", "goods1", "goods2"});
    for (const char* const pane : {"goodsshowarea", "goodsshowarea1"})
        ui[pane].enable().scrollVertically().showSideBar(false).bounce(false);
    showTab(1);
    showDress();
    request(kGoodsListed, KXSenderHandler::reqGetBigWorldShop);
    return true;
}

void BigWorldBlackMarket::showDress() const {
    const Widget stage = ui["roleshow"];
    const User* const hero = running::hero();
    if (!stage || !hero) return;
    RoleShow* const figure = RoleShow::createRoleShowBySprite(hero->getPlayerSprite(), /*copy=*/true, RoleShow::Live);
    putOnStageInHalo(stage, figure, /*raised=*/90);
}

// The numbers are those in the names titlebutton1 and titlebutton3, so there is no 2; it would
// hide both panes.
void BigWorldBlackMarket::showTab(int number) const {
    ui["goodsshowarea"].show(number == 1);
    ui["goodsshowarea1"].show(number == 3);
}

// ---- The goods ----

void BigWorldBlackMarket::onGoods(NetDataPackage* package) {
    BigWorldShopItems reply;
    reply.read(package);
    // Nothing is stored before this check, so a broken reply leaves the old goods, merit and clock
    // standing.
    if (package->failed()) return;
    goods_ = std::move(reply.shopItems);
    marketGoods_ = std::move(reply.marketItems);
    sortShopItem(goods_);
    setMerit(reply.merit);
    // The dialog's range was worked out from the old merit and stock, so it can't stay open over
    // new ones.
    dialog_.hide();
    fillRows(ui["goodsshowarea"].scrollTo(0, 0), ui["goods1"], goods_,
             std::bind_front(&BigWorldBlackMarket::fillCell, this), kGoodsGrid);
    fillRows(ui["goodsshowarea1"].scrollTo(0, 0), ui["goods2"], marketGoods_,
             std::bind_front(&BigWorldBlackMarket::fillMarketCell, this), kMarketGrid);

    // No selling time means closed, even if a waiting time came along. With 60 to wait and 600 to
    // sell, the sale starts after a minute and lasts ten, without another reply.
    if (!reply.open || reply.sellingTime == 0) return showClosed();
    if (reply.waitingTime > 0)
        showWaiting(reply.waitingTime, reply.sellingTime);
    else
        showSelling(reply.sellingTime);
}

void BigWorldBlackMarket::fillCell(Widget cell, const bigworldshopitems& goods) {
    showGoods(cell, goods, goods.quality);
    cell["sl1"].setText(goods.remaining);
    cell["shangxian"].show(goods.remaining == 0);
    // Only the id is kept, so a tap reads the price and stock that goods_ holds by then.
    cell["gm"].show(goods.remaining > 0).onTap([this, id = goods.id] { showBuy(id); });
}

void BigWorldBlackMarket::fillMarketCell(Widget cell, const bigworldmarketitems& goods) {
    showGoods(cell, goods, /*quality=*/0);
    cell.hideAll({"sl1", "2"});
    // These goods have no count to choose, so the order is for one. It carries a copy of the
    // goods, whose price buy() compares with the current one.
    cell["gm"].onTap([this, goods] { confirm({goods.id, goods.price, 1, goods.name, /*fromMarket=*/true}); });
}

void BigWorldBlackMarket::setMerit(u32 merit) {
    merit_ = merit;
    ui["bdgongxunshuzhi"].setText(merit);
}

// ---- The clock ----

void BigWorldBlackMarket::showWaiting(u32 seconds, u32 sellingSeconds) {
    // The goods can be looked at and tapped while waiting, but buy() refuses them as long as this
    // is false.
    selling_ = false;
    showCaption(kSaleBeginsIn, 0);
    ui["t4"].countDown(
        CoolDown::told(seconds), [this, sellingSeconds] { showSelling(sellingSeconds); }, shopClock);
}

void BigWorldBlackMarket::showSelling(u32 seconds) {
    selling_ = true;
    showCaption(kSaleEndsIn, 0);
    ui["t4"].countDown(
        CoolDown::told(seconds), [this] { showClosed(); }, shopClock);
}

void BigWorldBlackMarket::showClosed() {
    selling_ = false;
    showCaption(kShopIsShut, 40);
    // A reply can close the shop in the middle of a countdown, whose end must not start a sale any
    // more.
    ui["t4"].stopCountDown().setText("");
}

void BigWorldBlackMarket::showCaption(const TextId& caption, float indent) const {
    const Widget label = ui["t3"].setText(caption);
    if (const Widget sign = ui["hb4"]) label.moveTo(sign.position().x + sign.size().width + indent, sign.position().y);
}

// ---- Buying ----

void BigWorldBlackMarket::showBuy(u32 goodsId) {
    const bigworldshopitems* const goods = goodsWithId(goods_, goodsId);
    if (!goods) return;
    // Free goods are limited by the stock alone, which also avoids a division by zero. Otherwise
    // 250 merit at a price of 100 with 5 left gives min(2, 5) = 2. The limit of int is there for
    // the cast in setRange below.
    const u32 affordable = goods->price == 0 ? goods->remaining : merit_ / goods->price;
    const u32 most = std::min({affordable, goods->remaining, u32{std::numeric_limits<int>::max()}});
    if (most == 0) return warn(kTooLittleMerit);
    closeQuestion();
    if (!dialog_) dialog_ = open(kMeritCountLayout);

    dialog_.show()["wpmz1"].setText(goods->name);
    dialog_.hideAll({"5", "6", "7", "8"});
    dialog_["4"].show();
    count_.attach(dialog_, {.label = "wpmz"},
                  [this, price = goods->price](int) { dialog_["sxfsz"].setText(count_.total(price)); });
    count_.setRange(0, static_cast<int>(most), 1);
    // The goods are copied because a new reply may have replaced the vector, and with it what the
    // pointer leads to, before the button is tapped.
    dialog_["bt1"].onTap([this, goods = *goods] {
        dialog_.hide();
        // The range starts at zero, and an order for none just closes the dialog.
        if (count_.count() > 0) confirm({goods.id, goods.price, static_cast<u32>(count_.count()), goods.name});
    });
}

void BigWorldBlackMarket::confirm(const Order& order) {
    // Widened before multiplying: 3,000,000 times 2,000 is 6,000,000,000, more than a u32 holds.
    const u64 total = u64{order.price} * order.count;
    const Text question = (order.fromMarket ? kReallyBuyFromMarket : kReallyBuyGoods)(total, order.name);
    ask({.text = question, .yes = [this, order] { buy(order); }, .priority = 1});
}

/// As it is now; none when it isn't offered any more.
std::optional<u32> BigWorldBlackMarket::priceOf(const Order& order) {
    const auto price = [](const auto* goods) { return goods ? std::optional(goods->price) : std::nullopt; };
    return order.fromMarket ? price(goodsWithId(marketGoods_, order.id)) : price(goodsWithId(goods_, order.id));
}

// Checks everything again, because the shop, the price and the merit can change while the question
// is open. A new price isn't charged silently: agreed at 100 and now 120, the player is asked
// again at 120 for the same count.
void BigWorldBlackMarket::buy(const Order& order) {
    GameWorld* const world = running::world();
    if (world && world->part<BigWorldShopTime>().state == BigWorldShopTime::kGone) return warn(kMerchantHasLeft);
    if (!selling_) return warn(kShopIsShut);
    const std::optional<u32> price = priceOf(order);
    if (!price) return;
    if (*price != order.price) return confirm({order.id, *price, order.count, order.name, order.fromMarket});
    if (merit_ < u64{order.price} * order.count) return warn(kTooLittleMerit);
    request(kGoodsBought,
            [&] { KXSenderHandler::reqConfirmBuyBigWorldShopItem(order.id, order.count, store().mapInstance); });
}

void BigWorldBlackMarket::onBought(NetDataPackage* package) {
    // The third field is read only to reach those behind it.
    u32 id = 0, price = 0, unused = 0, remaining = 0, merit = 0;
    readFields(package, id, price, unused, remaining, merit);
    warn(kGoodsAreBought);
    if (bigworldshopitems* const goods = goodsWithId(goods_, id)) {
        goods->price = price;
        // Read as signed, so that 0xFFFFFFFF counts as -1 and becomes 0 instead of a huge stock.
        goods->remaining = static_cast<u32>(std::max(static_cast<s32>(remaining), 0));
        fillCell(rowWithId(ui["goodsshowarea"], id), *goods);
        setMerit(merit);
    } else if (bigworldmarketitems* const ware = goodsWithId(marketGoods_, id)) {
        ware->price = price;
        fillMarketCell(rowWithId(ui["goodsshowarea1"], id), *ware);
        // Here the merit is reckoned from the price, which is the whole cost since such orders are
        // for one. The min stops it at zero: 30 less a price of 50 gives 0 and doesn't wrap round.
        setMerit(merit_ - std::min(price, merit_));
    }
}
