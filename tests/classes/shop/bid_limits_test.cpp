/*
 * Checks which prices a bidder may offer for an item, and how long an auction stays known. The
 * limits come from the item, the best bid of the wanted currency and the bidder's balance together
 * with his own standing bid. The second test moves a stopped clock through the life of an auction.
 */
#include "Classes/shop/auction/bid_limits.h"

#include <gtest/gtest.h>

#include "Classes/shop/auction/kx_team_auction_data.h"
#include "engine/base/clock.h"

TEST(BidLimits, FollowTheItemTheBestBidAndThePurse) {
    const struct {
        const char* story;
        Bid own, rival;
        u8 kind;
        u32 balance;
        // A min above max means that he can't bid: with 30 diamonds bid and 5 left he reaches 35,
        // but has to offer 36.
        s64 min, max;
    } kCases[] = {
        {"nobody has bid", {}, {}, kDiamondBid, 50, 10, 50},
        {"the best bid is to be beaten", {}, {kDiamondBid, 30}, kDiamondBid, 50, 31, 50},
        {"his own bid counts, but isn't enough", {kDiamondBid, 30}, {kDiamondBid, 35}, kDiamondBid, 5, 36, 35},
        {"coins don't count as diamonds", {kMoneyBid, 900}, {}, kDiamondBid, 5, 10, 5},
        {"a bid is never 0", {}, {}, kMoneyBid, 0, 1, 0},
        {"nothing goes beyond the item's limit", {}, {kMoneyBid, 1000}, kMoneyBid, 5000, 1001, 1000},
        {"sums don't wrap", {kDiamondBid, 20}, {}, kDiamondBid, 0xFFFFFFFF, 21, 0xFFFFFFFF},
    };
    for (const auto& c : kCases) {
        AuctionItem item;
        item.diamondMin = 10;
        item.moneyMax = 1000;
        item.bidders = {{1, "", c.own.kind, c.own.price, kHasBid}, {2, "", c.rival.kind, c.rival.price, kHasBid}};
        const BidLimits limits = BidLimits::of(item, &item.bidders[0], c.kind, c.balance);
        EXPECT_EQ(std::pair(limits.minPrice, limits.maxPrice), std::pair(c.min, c.max)) << c.story;
    }
}

TEST(KXTeamAuctionData, RemembersAnAuctionForAMinuteAfterItsEnd) {
    engine::clock::stopAt(1000);
    KXTeamAuctionData auctions;
    AuctionItem item;
    item.uid = 7;
    item.startTime = 1000;
    item.duration = 30;
    auctions.addAuctionData(item);
    auctions.updateItemPlayer(7, 1, {kMoneyBid, 1000}, 0);
    // One diamond beats 1000 coins, as the currency counts before the price.
    auctions.updateItemPlayer(7, 2, {kDiamondBid, 1}, 0);
    EXPECT_EQ(auctions.getMaxAuctionInfo(7), (Bid{kDiamondBid, 1}));

    EXPECT_EQ(auctions.getLeftTime(), 30);
    // The auction ends at 1030. At 1089 it is still known with 0 seconds left, at 1090 it is gone.
    engine::clock::advance(89);
    EXPECT_EQ(auctions.getLeftTime(), 0);
    engine::clock::advance(1);
    EXPECT_EQ(auctions.getLeftTime(), -1);
    EXPECT_EQ(auctions.getItemById(7), nullptr);
    // The clock is shared, so later tests would find it stopped.
    engine::clock::followSystem();
}
