/*
 * Loads a mall's goods and draws them as grids of cells. The constructor asks for the goods kinds;
 * onKinds() learns the hot areas from them and asks for the goods of each area, which onGoods()
 * puts on the shelf of their tab. A grid is drawn once its tab is shown and its goods are there.
 * Taps on cell buttons find their goods by id and go to the mall, which reports accepted purchases
 * back through countPurchase().
 */
#include "Classes/shop/mall/shopping_item_list.h"

#include <algorithm>
#include <cmath>

#include "Classes/items/bag/bag_watch.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/shop/shopping_response.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/shop/mall/try_on.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/rows.h"

namespace {

enum GoodsCode : u16 { kGoodsKinds = 0x4E01, kGoodsOfArea = 0x4E03, kDressOptionTable = 0x4E0D };
enum GoodsArea : u16 { kDiamondArea = 1, kCostumeArea = 3, kDressArea = 4, kExtraArea = 5 };

constexpr TextId kAnyDuration{5, 110};
constexpr TextId kDaysUnit{5, 111};
constexpr TextId kForGood{5, 142};
constexpr int kGoodsColumns = 3;

// Without the first test, goods that have no limit would count as sold out, since purchasesLeft()
// gives 0 for them.
bool isSoldOut(const SHOPDETAIL& goods) { return goods.buyLimit != 0 && purchasesLeft(goods) == 0; }

void showGoodsCounters(Widget cell, const SHOPDETAIL& goods) {
    // Single pieces show how many of their first item the bag holds, and other goods how many were
    // sold.
    const bool showsOwned = goods.goodsKind == TryOn::kPiece;
    const int owned = showsOwned && !goods.items.empty() ? countInBag(goods.items.front().itemId) : 0;
    cell["sl1"].setText(showsOwned ? s64{owned} : s64{goods.soldCount});
    const bool isLimited = goods.buyLimit != 0;
    // The two groups of widgets exclude each other: a limited thing shows its remaining purchases
    // instead of the count in "sl1".
    for (const char* const ofStock : {"2", "sl1"}) cell[ofStock].show(!isLimited);
    for (const char* const ofLimit : {"22", "sl11"}) cell[ofLimit].show(isLimited);
    if (!isLimited) return;
    cell["sl11"].setText(purchasesLeft(goods));
    if (isSoldOut(goods)) cell["dhsm"].show();
}

/// Those that the goods allow share the cell's width.
void spreadGoodsButtons(Widget cell, const SHOPDETAIL& goods) {
    // Selling out takes away "gm" and "dh", while trying on and giving stay possible.
    const std::pair<const char*, bool> buttons[] = {
        {"gm", goods.canBuy && !isSoldOut(goods)},
        {"sc", !goods.equips.empty() && goods.equips.front().canTryOn},
        {"zs", goods.canGift != 0},
        {"dh", goods.canExchange && !isSoldOut(goods)},
    };
    std::vector<Widget> shown;
    for (const auto& [name, allowed] : buttons)
        if (cell[name].show(allowed).isShown()) shown.push_back(cell[name]);
    for (float place = 0.5f; const Widget& button : shown) {
        // Each button is centred in an equal share of the width. In a cell 120 wide, two buttons
        // get their middles at 0.5 * 120 / 2 = 30 and 1.5 * 120 / 2 = 90; subtracting half the
        // button then gives its left edge.
        const float middle = place++ * cell.size().width / static_cast<float>(shown.size());
        button.moveTo(std::floor(middle - button.middle().x), button.position().y);
    }
}

Text durationCaption(int timeLimit) {
    // -1 is the choice of all goods and 0 means goods that last for good, so only other values,
    // such as 7, are written as a number of days.
    if (timeLimit == ShoppingItemList::kAllGoods) return kAnyDuration;
    return timeLimit == 0 ? Text(kForGood) : Text(std::to_string(timeLimit)) + kDaysUnit;
}

}  // namespace

ShoppingItemList::ShoppingItemList(Widget surface, ShoppingMessListner& mall) : ui_(surface), mall_(mall) {
    // The listeners are in place before the first request goes out, so no reply can find them
    // missing.
    requests_.listen(kGoodsKinds, std::bind_front(&ShoppingItemList::onKinds, this));
    requests_.listen(kGoodsOfArea, std::bind_front(&ShoppingItemList::onGoods, this));
    requests_.listen(kDressOptionTable, std::bind_front(&ShoppingItemList::onDressOptions, this));
    requests_.request(kGoodsKinds, KXSenderHandler::requestShoppingKindList);
    requests_.request(kDressOptionTable, KXSenderHandler::getDressOption);
}

// ---- Replies ----

void ShoppingItemList::onKinds(NetDataPackage* reply) {
    std::vector<engine::Ref<ShoppingResponse>> kinds;
    // The reply has two runs of kinds, each behind its own count. Both must be read to reach the
    // notice that follows them.
    for (int run = 0; run < 2; ++run) readRows(reply, reply->popU16(), kinds);
    hotAreas_.clear();
    // The first two kinds give the areas of the first and the second hot tab, in that order.
    for (const auto& kind : kinds)
        if (hotAreas_.size() < 2) hotAreas_.push_back(kind->getHotAreaId());

    // Goods are asked for only now, because tabOfArea() needs hotAreas_ to place them.
    requests_.request(kGoodsOfArea, [this] {
        for (const u16 area : hotAreas_) KXSenderHandler::requestShoppingDetail(area);
        // At an NPC the costume area stands in for the dress and extra areas: with two hot areas,
        // three requests go out instead of four.
        if (store().npcShoppingFlag) return KXSenderHandler::requestShoppingDetail(kCostumeArea);
        KXSenderHandler::requestShoppingDetail(kDressArea);
        KXSenderHandler::requestShoppingDetail(kExtraArea);
    });
    mall_.callLimitBuyShow(ServerText(reply->popString()));
}

std::optional<MallTab> ShoppingItemList::tabOfArea(u16 areaId) const {
    // Hot areas are compared first, so an area the server names as hot goes to a hot tab even if
    // its number is 3, 4 or 5.
    if (!hotAreas_.empty() && areaId == hotAreas_[0]) return kFirstHotTab;
    if (hotAreas_.size() > 1 && areaId == hotAreas_[1]) return kSecondHotTab;
    if (areaId == kCostumeArea || areaId == kDressArea) return kDressTab;
    return areaId == kExtraArea ? std::optional(kExtraTab) : std::nullopt;
}

void ShoppingItemList::onGoods(NetDataPackage* reply) {
    ui_["sx2"].setText(kAnyDuration);
    const u16 areaId = reply->popU16();
    const std::optional<MallTab> tab = tabOfArea(areaId);
    if (!tab) return;
    const auto area = engine::Ref<YQShoppingDetailResponse>::adopt(new YQShoppingDetailResponse);
    area->read(reply);
    // Marked as not drawn, so the call below draws the grid if this tab is shown; otherwise it
    // waits until the tab is opened.
    shelves_[*tab] = {areaId, std::move(area->goods), /*drawn=*/false};
    showTab(shownTab_);
}

void ShoppingItemList::onDressOptions(NetDataPackage* reply) {
    // Each group is a list of options followed by its value, and must be read in that order.
    readList<u8>(reply, dressOptions_, [reply](DressOptions& group) {
        readList<u8>(reply, group.options,
                     [reply](DressOptions::Option& option) { readFields(reply, option.id, option.name); });
        readField(reply, group.value);
    });
}

// ---- Grids ----

void ShoppingItemList::showTab(MallTab tab) {
    shownTab_ = tab;
    // Shelves start out as drawn, so a tab whose goods haven't come is left alone. A filtered grid
    // also stays as it is when its tab is shown again.
    if (!shelves_[tab].drawn) showNormal(tab, kAllGoods);
}

void ShoppingItemList::showNormal(MallTab tab, int filter) {
    std::vector<const SHOPDETAIL*> passed;
    for (const SHOPDETAIL& goods : shelves_[tab].goods)
        if (filter == kAllGoods || static_cast<int>(goods.timeLimit) == filter) passed.push_back(&goods);
    const Widget pane = ui_[kMallTabs[tab].pane];
    const Widget pattern = ui_[kMallTabs[tab].cellPattern];
    // Three cells leave four gaps, two at the sides and two between. A width of 320 with cells of
    // 100 gives (320 - 300) / 4 = 5.
    const float gap = std::trunc((ui_["shangcb"].size().width - kGoodsColumns * pattern.size().width) / 4);
    fillRows(pane, pattern, passed, [&](Widget cell, const SHOPDETAIL* goods) { fillCell(cell, tab, *goods); },
             {kGoodsColumns, {gap, 9}, {gap, 5}});
    pane.scrollTo(0, 0);
    shelves_[tab].drawn = true;
}

void ShoppingItemList::fillCell(Widget cell, MallTab tab, const SHOPDETAIL& goods) {
    setRowId(cell, goods.goodsId);
    cell["1"].setText(goods.name);
    cell["9"].setText(goods.price);
    Reward icon{0, goods.iconId, static_cast<int>(goods.count), goods.quality, Reward::kNoDetail};
    // Goods with items show the first one's details by template; without items only the icon is
    // known.
    if (!goods.items.empty()) {
        icon.id = goods.items.front().itemId;
        icon.detail = Reward::kByTemplate;
    }
    showReward(cell["goodsicon1"], icon);

    // The currency follows the area on the shelf, not the tab, because the hot tabs can hold
    // different areas.
    showCurrency(cell, currencyOf(shelves_[tab].areaId, goods));
    if (goods.hotMark) cell["remai"].show();
    if (goods.discountMark) cell["zhekou"].show();
    showGoodsCounters(cell, goods);
    spreadGoodsButtons(cell, goods);
    // The handlers keep the id rather than the goods, whose address is lost when onGoods()
    // replaces the shelf.
    for (const char* const button : {"gm", "sc", "zs", "dh"})
        cell[button].onTap([this, tab, id = goods.goodsId, button] { onCellButton(tab, id, button); });
}

void ShoppingItemList::onCellButton(MallTab tab, u16 goodsId, const std::string& button) {
    const SHOPDETAIL* const goods = find(tab, goodsId);
    if (!goods) return;
    if (button == "sc") return mall_.tryPutOn(*goods);
    if (button == "zs") return mall_.showGift(*goods);
    // Both "gm" and "dh" end here.
    mall_.onBuyTapped(tab, *goods);
}

// The pointer holds only until onGoods() fills this shelf anew; null means that the id isn't on
// it.
SHOPDETAIL* ShoppingItemList::find(MallTab tab, u16 goodsId) {
    std::vector<SHOPDETAIL>& all = shelves_[tab].goods;
    const auto found = std::ranges::find(all, goodsId, &SHOPDETAIL::goodsId);
    return found == all.end() ? nullptr : &*found;
}

void ShoppingItemList::countPurchase(MallTab tab, u16 goodsId, u16 count) {
    SHOPDETAIL* const goods = find(tab, goodsId);
    if (!goods) return;
    // With a limit of 5 and 3 bought, a count of 2 leaves no purchases, so the redrawing below
    // removes "gm" and "dh" and spreads the remaining buttons again.
    goods->boughtCount = static_cast<u16>(goods->boughtCount + count);
    goods->soldCount += count;
    const Widget cell = rowWithId(ui_[kMallTabs[tab].pane], goodsId);
    showGoodsCounters(cell, *goods);
    spreadGoodsButtons(cell, *goods);
}

// ---- The filter ----

void ShoppingItemList::createAllFilter(const Shelf& shelf) {
    // The set drops duplicates and sorts: limits of 7, 30, 7 and 0 become 0, 7, 30. Values from
    // earlier calls stay in it.
    for (const SHOPDETAIL& goods : shelf.goods) timeFilter_.insert(static_cast<int>(goods.timeLimit));
}

void ShoppingItemList::showLevLimit(bool show) {
    // The area is 0 until the first hot tab's goods have come, and until then the mark is left as
    // it is.
    if (getAreaId(kFirstHotTab) != 0) ui_["dqjb"].show(getAreaId(kFirstHotTab) == kDiamondArea);
    createAllFilter(shelves_[kDressTab]);
    ui_["timelimit2"].show(show);
    if (!show) return;

    std::vector<int> choices{kAllGoods};
    choices.insert(choices.end(), timeFilter_.begin(), timeFilter_.end());
    ui_["shijianbtn"].hide();
    fillRows(ui_["timelimit"], ui_["shijianbtn1"], choices, [this](Widget button, int timeLimit) {
        button.setText(durationCaption(timeLimit)).onTap([this, timeLimit] { resetFilter(timeLimit); });
    });
    ui_["timelimit"].scrollTo(0, 0);
}

void ShoppingItemList::resetFilter(int timeLimit) {
    // Calls showNormal() directly, since showTab() would skip a grid that is already drawn.
    showNormal(kDressTab, timeLimit);
    ui_["sx2"].setText(durationCaption(timeLimit));
}
