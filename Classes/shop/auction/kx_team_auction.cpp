/*
 * Shows the auctioned items as rows and the selected item's bidders as cells, both copied from
 * hidden patterns in the layout. KXTeamAuctionData pushes each changed item into
 * updateGoodsItemUI, which makes or refreshes the row and, for the selected item, the cells. A tap
 * on a row selects it, which builds the cells anew from the stored item, and may then open another
 * panel or send a pass. Bids aren't entered in the rows here; they show once the data reports
 * them.
 */
#include "Classes/shop/auction/kx_team_auction.h"

#include <algorithm>

#include "Classes/items/detail/item_detail.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/shop/auction/auction_cost.h"
#include "Classes/shop/auction/kx_team_auction_data.h"
#include "Classes/ui/panel/openers.h"
#include "kxtek/layout/component.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kLootAuctionLayout{"pelk_zdjingjia/ui_jingjia_mianban.gui.xml",
                                     {"jingjialiebiao", "wanjiamindan", "daojulist_1", "namelist_1", "close"}};
const PanelOpener kLootAuctionOpener{"KXTeamAuction", [](const OpenerArgs&) { return KXTeamAuction::create(); }};

constexpr std::size_t kMembersInLine = 3;

}  // namespace

bool KXTeamAuction::init() {
    if (!openWindow(kLootAuctionLayout)) return false;
    // The first two are the patterns that addRow and updatePlayerItemUI copy, so they stay hidden
    // themselves.
    ui.hideAll({"daojulist_1", "namelist_1", "what_ban"});
    const Widget list = ui["jingjialiebiao"].enable().scrollVertically().showSideBar(false).bounce(true);
    if (KXUIScrollNode* const view = list.scrollNode()) view->setMoveThreshold(5);
    removeGoodsInfo();
    removePlayersInfo();
    onTap({{"what", [this] { ui["what_ban"].show(); }}});
    KXTeamAuctionData::getInstance()->getAuctionData();
    scheduleUpdate();
    return true;
}

void KXTeamAuction::update(float) {
    for (AuctionGoodsItem& row : goodsItems_) row.updateProgressTimer();
}

// The hint is hidden before the base class handles the touch, so a tap on "what" can still bring
// it up.
void KXTeamAuction::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    ui["what_ban"].hide();
    Panel::onTouchInUE(name, widget);
}

// ---- The goods ----

AuctionGoodsItem* KXTeamAuction::getGoodsItemById(u64 uid) {
    const auto found = std::ranges::find(goodsItems_, uid, &AuctionGoodsItem::getItemId);
    return found == goodsItems_.end() ? nullptr : &*found;
}

void KXTeamAuction::updateGoodsItemUI(const AuctionItem& item) {
    AuctionGoodsItem* const row = getGoodsItemById(item.uid);
    if (!row) return addRow(item);
    row->updateGoodsUI(item);
    if (item.uid == selectedUid_) showMembers(item);
}

void KXTeamAuction::addRow(const AuctionItem& item) {
    // Rows are never removed singly, so the number of rows is also the next free place in the
    // list.
    const std::size_t index = goodsItems_.size();
    const Widget list = ui["jingjialiebiao"];
    const Widget row = list ? ui["daojulist_1"].copy(static_cast<int>(index)) : nullptr;
    if (!row) return;
    row.moveTo(0, static_cast<float>(index) * row.size().height);
    list.add(row.node());

    // The handlers keep the uid, because the reference to the item may not outlive the next
    // message.
    const u64 uid = item.uid;
    // Wraps an action so that its row is selected first. An empty action, as the grounds have,
    // only selects.
    const auto selectThen = [this, uid](std::function<void()> action) {
        return [this, uid, action = std::move(action)] {
            selectItem(uid);
            if (action) action();
        };
    };
    for (const char* const ground : {"di1", "di2"}) row[ground].onTap(selectThen({}));
    for (const char* const button : {"jingjia", "jiajia"})
        row[button].onTap(selectThen([uid] { showPanel(AuctionCost::create(uid, kDiamondBid)); }));
    // A price of 0 is a pass, so the currency sent with it has no weight in highestBid.
    row["fangqi"].onTap(selectThen([uid] { KXSenderHandler::startAuction(uid, kMoneyBid, 0); }));
    goodsItems_.emplace_back(
        row, item, selectThen([uid] { showPanel(ItemDetail::itemListNode(ItemDetail::kAuctionGoods, uid, 0)); }));
}

void KXTeamAuction::removeGoodsInfo() {
    goodsItems_.clear();
    ui["jingjialiebiao"].clear();
}

// ---- The members ----

void KXTeamAuction::selectItem(u64 uid) {
    // Set before the cells are built, so that later updates of this item reach them through
    // updateGoodsItemUI.
    selectedUid_ = uid;
    for (const AuctionGoodsItem& row : goodsItems_) row.setSelected(row.getItemId() == uid);
    // Cells are found by role alone. Those of the previous item have to go, or a member's old cell
    // would be reused and members without a standing here would stay in the grid.
    removePlayersInfo();
    if (const AuctionItem* const item = KXTeamAuctionData::getInstance()->getItemById(uid)) showMembers(*item);
}

void KXTeamAuction::showMembers(const AuctionItem& item) {
    for (const AuctionPlayer& bidder : item.bidders) updatePlayerItemUI(bidder);
}

AuctionPlayerItem* KXTeamAuction::getPlayerItemById(u32 roleId) {
    const auto found = std::ranges::find(playerItems_, roleId, &AuctionPlayerItem::getRoleId);
    return found == playerItems_.end() ? nullptr : &*found;
}

// A known member only gets his new state; his name and place stay as they are.
void KXTeamAuction::updatePlayerItemUI(const AuctionPlayer& bidder) {
    if (const AuctionPlayerItem* const known = getPlayerItemById(bidder.roleId))
        return known->updateAuctionState(bidder.state);
    const std::size_t index = playerItems_.size();
    const Widget grid = ui["wanjiamindan"];
    const Widget cell = grid ? ui["namelist_1"].copy(static_cast<int>(index)) : nullptr;
    if (!cell) return;
    cell.moveTo(static_cast<float>(index % kMembersInLine) * cell.size().width,
                static_cast<float>(index / kMembersInLine) * cell.size().height);
    grid.add(cell.node());
    playerItems_.emplace_back(cell, bidder);
}

void KXTeamAuction::removePlayersInfo() {
    // The items hold widgets of the grid, so they are dropped before the grid is cleared.
    playerItems_.clear();
    ui["wanjiamindan"].clearAll();
}
