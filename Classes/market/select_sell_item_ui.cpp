/*
 * Fills a fixed grid of cells with the sellable items of the bag and opens an item's detail on a
 * tap. The grid is drawn at the start, after a successful auction reply and whenever the bag watch
 * calls. Replies about the stall close the picker.
 */
#include "Classes/market/select_sell_item_ui.h"

#include "Classes/items/detail/item_detail.h"
#include "Classes/market/market_codes.h"
#include "Classes/market/market_kit.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kSellPickerLayout{"pelk_paimai/ui_xuanzekuang_1.gui.xml", {"huadong", "close"}};
constexpr TextId kGoodsAreOnSale{1, 3023};
constexpr int kPickerPages = 5;
constexpr int kCellsOnPickerPage = 20;

}  // namespace

bool SelectSellItemUI::init() {
    if (!open(kSellPickerLayout)) return false;
    const auto onAuctioned = [this](NetDataPackage* reply) {
        // After a failed reply nothing has gone on sale, so neither the grid nor the message is
        // due.
        if (reply->getResult() != 0) return;
        showBag();
        warn(kGoodsAreOnSale);
    };
    onReply({{kPutUpForAuction, onAuctioned}, {kStallStocked, [this] { leave(); }}});
    // Only a picker opened for the shelf depends on the stall being open; one for the auction
    // ignores its closing.
    if (detailMode_ == ItemDetail::kToShelf) onReply({{kStallClosed, &SelectSellItemUI::leaveWithAllAbove}});
    const Widget pages = ui["huadong"].enable().scrollVertically().showSideBar(false).bounce(false);
    if (KXUIScrollNode* const list = pages.scrollNode()) list->setMoveThreshold(5);
    showBag();
    return true;
}

void SelectSellItemUI::leaveWithAllAbove() {
    showPanel(this, /*closeCurrent=*/true);
    leave();
}

void SelectSellItemUI::showBag() const {
    const auto showDetail = [mode = detailMode_](const PropItemDisplay& item) {
        ItemDetail* const detail = ItemDetail::itemListNode(item.slot, item.unitId, 0);
        detail->setTag(item.slot);
        detail->setMarketKind(mode);
        showPanel(detail);
    };
    const std::vector<PropItemDisplay*> items = sellableItems();
    auto next = items.begin();
    // Walks all 5 x 20 places even when the items run out, passing null so that cells left from an
    // earlier drawing are cleared. Items beyond the hundredth get no cell.
    for (int page = 0; page < kPickerPages; ++page)
        for (int place = 0; place < kCellsOnPickerPage; ++place)
            if (const Widget cell = ui.at("yemian", page).at("gezi", place))
                showSellable(cell, next != items.end() ? *next++ : nullptr, showDetail, "item");
}
