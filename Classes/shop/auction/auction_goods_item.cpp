/*
 * Draws one auction row from its record and keeps its clock running. updateGoodsUI() counts the
 * bidders' states, then has the bids, the winner and the time drawn in that order; the time comes
 * last because an ended auction hides buttons that showBids() may just have shown. Between updates
 * updateProgressTimer() redraws the time alone, until shownSeconds_ reaches 0.
 */
#include "Classes/shop/auction/auction_goods_item.h"

#include <algorithm>

#include "Classes/items/item_slots.h"
#include "Classes/shop/auction/kx_team_auction_data.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "engine/nodes/label.h"
#include "engine/nodes/sprite.h"

namespace {

constexpr TextId kSecondsUnit{0, 157};
constexpr TextId kBestBidLine{0, 233};
constexpr TextId kOwnBidLine{0, 234};
enum AuctionBadgeTag { kRunningBadgeTag = 901, kEndedBadgeTag = 902 };

Widget addAuctionBadge(ItemShow* slot, const char* picture, int tag) {
    engine::Sprite* const badge = updateIcon(slot, picture, tag, /*fit=*/false, /*inside=*/true);
    if (badge) badge->setZOrder(10);
    return badge;
}

void showLootName(Widget canvas, const AuctionItem& item) {
    const int rgb = getQualityColor(item.quality);
    engine::Label* const label = engine::Label::create(item.name, "Helvetica-Bold", 16);
    label->setColor(KXUtilExt::getInstance()->getColor3B(rgb));
    // Anchored at the middle of its left edge, so names of any length start at the same place.
    label->setAnchorPoint({0, 0.5f});
    label->setScaleY(-1);
    label->setPosition({0, canvas.middle().y});
    canvas.add(label);
}

}  // namespace

// The bar's size is taken before showTime() first narrows it, as later widths are shares of this
// full one.
AuctionGoodsItem::AuctionGoodsItem(Widget row, const AuctionItem& item, std::function<void()> onSlotTapped)
    : row_(row), uid_(item.uid), barSize_(row["time_tiao"].size()) {
    // The selection mark takes no touches, and stays hidden until setSelected().
    row["xuanzhong"].disable().hide();
    if (ItemShow* const slot =
            showReward(row["zbicon"].clearAll(), {item.uid, static_cast<int>(item.itemId), /*count=*/0})) {
        slot->setOnTap(std::move(onSlotTapped), "item2");
        runningBadge_ = addAuctionBadge(slot, "pelkui/res/picture/zbjingjia1/juingxz.png", kRunningBadgeTag);
        endedBadge_ = addAuctionBadge(slot, "pelkui/res/picture/zbjingjia1/yijishu.png", kEndedBadgeTag);
    }
    showLootName(row["dj_name"], item);
    row["dj_attribute"].setText(markup("{0%s} + {1%u}", item.attrText, item.attrValue));
    // Has to follow the badges, which showTime() switches.
    updateGoodsUI(item);
}

void AuctionGoodsItem::updateGoodsUI(const AuctionItem& item) {
    const auto passed = std::ranges::count(item.bidders, kHasPassed, &AuctionPlayer::state);
    const auto undecided = std::ranges::count(item.bidders, kUndecided, &AuctionPlayer::state);
    // Whoever has neither passed nor is undecided counts as bidding: of 5 bidders with 3 passed
    // and 1 undecided, 1 is left.
    const auto bidding = std::ssize(item.bidders) - passed - undecided;
    const bool allPassed = bidding == 0 && undecided == 0;
    // Won when one bidder is left and nobody is undecided, even before the record says so: 3
    // passed and 1 bid out of 4 is enough. Otherwise the record must be decided and name a winner.
    // If all have passed, there is no winner.
    const bool won = (bidding == 1 && undecided == 0) || (!allPassed && item.winnerId != 0 && item.decided);
    showBids(item);
    showWinner(item, won);
    // A time of 0 ends the row at once, though its duration may not have run out.
    showTime(won || allPassed ? 0 : secondsLeftOf(item), item.duration);
}

/// The best bid is kept from the player until he has bid or passed.
void AuctionGoodsItem::showBids(const AuctionItem& item) const {
    const AuctionPlayer* const own = KXTeamAuctionData::getInstance()->getOwnAuctionInfo(uid_);
    const Bid mine = own ? Bid{own->kind, own->price} : Bid{};
    const Bid best = highestBid(item);
    const bool passed = own && own->state == kHasPassed;
    // A price of 0 means that the player hasn't bid.
    const bool decided = passed || mine.price != 0;
    row_["zuigaochujia"].setText(kBestBidLine(best.price, best.unit())).show(decided && best.price != 0);
    row_["wodechujia"].setText(kOwnBidLine(mine.price, mine.unit())).show(mine.price != 0);
    // Before the decision "jingjia" and "fangqi" show, after a bid "jiajia" takes their place, and
    // after passing none of the three is left.
    row_.showAll({"jingjia", "fangqi"}, !decided);
    row_["jiajia"].show(decided && !passed);
}

void AuctionGoodsItem::showWinner(const AuctionItem& item, bool won) const {
    // An item can be won by the count of bidders before winnerId is set. If no bidder is found,
    // the won mark shows without the line for name and price.
    const AuctionPlayer* const winner = won ? bidderOf(item, item.winnerId) : nullptr;
    row_["jingjiashengchu"].show(won);
    const Widget line = row_["jingjiashengchu_name"].show(winner != nullptr);
    if (winner) line.setText(markup("{0%s} {1%u}{2%s}", winner->name, winner->price, Bid{winner->kind}.unit()));
}

void AuctionGoodsItem::updateProgressTimer() {
    // An ended row costs nothing more per frame; it takes a new updateGoodsUI() to start it again.
    if (shownSeconds_ == 0) return;
    const AuctionItem* const item = KXTeamAuctionData::getInstance()->getItemById(uid_);
    // An item that has left the store's record is shown as ended.
    if (!item) return showTime(0, 0);
    if (const s64 left = secondsLeftOf(*item); left != shownSeconds_) showTime(left, item->duration);
}

void AuctionGoodsItem::showTime(s64 left, u32 duration) {
    // A duration of 0 counts as ended, which also keeps it out of the division below.
    const bool running = left > 0 && duration > 0;
    shownSeconds_ = running ? left : 0;
    // Capped at 1, so that the bar can't outgrow its full width when more time is left than the
    // duration. 15 of 60 seconds give a quarter of the width.
    const float share = running ? std::min(static_cast<float>(left) / static_cast<float>(duration), 1.0f) : 0;
    if (const Widget bar = row_["time_tiao"].show(running))
        bar.node()->setContentSize({barSize_.width * share, barSize_.height});
    row_["time"].setText(markup("{0%d}{1%s}", shownSeconds_, kSecondsUnit));
    row_["time_di"].show(running);
    runningBadge_.show(running);
    endedBadge_.show(!running);
    if (!running) setAuctionInvisible();
}

void AuctionGoodsItem::setAuctionInvisible() const { row_.hideAll({"jingjia", "fangqi", "jiajia"}); }
