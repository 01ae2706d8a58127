/*
 * Writes a member's name into his cell once, and the text and mark of his bidder state whenever
 * that is updated.
 */
#include "Classes/shop/auction/auction_player_item.h"

#include "Classes/shop/auction/kx_team_auction_data.h"

namespace {

constexpr TextId kBidderStates[] = {{0, 232}, {0, 230}, {0, 231}};  // by BidderState

}  // namespace

AuctionPlayerItem::AuctionPlayerItem(Widget cell, const AuctionPlayer& bidder) : cell_(cell), roleId_(bidder.roleId) {
    cell["name"].setText(bidder.name);
    updateAuctionState(bidder.state);
}

void AuctionPlayerItem::updateAuctionState(u8 state) const {
    const Widget mark = cell_["zhuangtai"].show(state != kHasPassed);
    // A state beyond the table, 3 or more, leaves the previous text and tick standing.
    if (state >= std::size(kBidderStates)) return;
    cell_["state"].setText(kBidderStates[state]);
    mark.check(state == kHasBid);
}
