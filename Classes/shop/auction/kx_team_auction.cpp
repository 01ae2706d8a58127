#include "Classes/shop/auction/kx_team_auction.h"

#include <algorithm>

#include "Classes/items/detail/item_detail.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/shop/auction/auction_cost.h"
#include "Classes/shop/auction/kx_team_auction_data.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "kxtek/layout/component.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kLootAuctionLayout{"pelk_zdjingjia/ui_jingjia_mianban.gui.xml",
                                     {"jingjialiebiao", "wanjiamindan", "daojulist_1", "namelist_1", "close"}};
const PanelOpener kLootAuctionOpener{"KXTeamAuction", [](const OpenerArgs&) { return KXTeamAuction::create(); }};

constexpr TextId kBidderStates[] = {{0, 232}, {0, 230}, {0, 231}};  // by BidderState

void fillBidderCell(Widget cell, const AuctionPlayer& bidder) {
    cell["name"].setText(bidder.name);
    if (bidder.state < std::size(kBidderStates)) cell["state"].setText(kBidderStates[bidder.state]);
    cell["zhuangtai"].show(bidder.state != kHasPassed).check(bidder.state == kHasBid);
}

}  // namespace

bool KXTeamAuction::init() {
    if (!openWindow(kLootAuctionLayout)) return false;
    ui.hideAll({"daojulist_1", "namelist_1"});
    if (KXUIScrollNode* const view = ui["jingjialiebiao"].scrollNode()) {
        view->setHorizontalScroll(false);
        view->setMoveThreshold(5);
        view->setShowSideBar(false);
        view->setElasticity(true);
    }
    onTap({{"what", [this] { ui["what_ban"].show(); }}});
    KXTeamAuctionData::getInstance()->getAuctionData();
    scheduleUpdate();
    return true;
}

void KXTeamAuction::update(float) {
    for (AuctionGoodsItem& row : goodsItems_) row.updateProgressTimer();
}

void KXTeamAuction::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    ui["what_ban"].hide();
    Panel::onTouchInUE(name, widget);
}

void KXTeamAuction::updateGoodsItemUI(const AuctionItem& item) {
    const auto row = std::ranges::find(goodsItems_, item.uid, &AuctionGoodsItem::getItemId);
    if (row == goodsItems_.end()) return addRow(item);
    row->updateGoodsUI(item);
    if (item.uid == selectedUid_) showMembers();
}

void KXTeamAuction::addRow(const AuctionItem& item) {
    const int index = static_cast<int>(goodsItems_.size());
    const Widget row = KXUIEditDecode::getInstance()->copyWithSurface(getSurface(), "daojulist_1", index);
    if (!row) return;
    row.show().moveTo(0, static_cast<float>(index) * row.size().height);
    ui["jingjialiebiao"].add(row.node());

    const u64 uid = item.uid;
    const auto selectThen = [this, uid](std::function<void()> action) {
        return [this, uid, action = std::move(action)] {
            selectItem(uid);
            if (action) action();
        };
    };
    for (const char* const ground : {"di1", "di2"}) row[ground].onTap(selectThen({}));
    for (const char* const button : {"jingjia", "jiajia"})
        row[button].onTap(selectThen([uid] { showPanel(AuctionCost::create(uid, kDiamondBid)); }));
    row["fangqi"].onTap(selectThen([uid] { KXSenderHandler::startAuction(uid, kMoneyBid, 0); }));
    goodsItems_.emplace_back(
        row, item, selectThen([uid] { showPanel(ItemDetail::itemListNode(ItemDetail::kAuctionGoods, uid, 0)); }));
}

void KXTeamAuction::selectItem(u64 uid) {
    selectedUid_ = uid;
    for (const AuctionGoodsItem& row : goodsItems_) row.setSelected(row.getItemId() == uid);
    showMembers();
}

void KXTeamAuction::showMembers() {
    const Widget grid = ui["wanjiamindan"].clear();
    if (const AuctionItem* const item = KXTeamAuctionData::getInstance()->getItemById(selectedUid_))
        fillRows(grid, ui["namelist_1"], item->bidders, fillBidderCell, {.columns = 3});
}
