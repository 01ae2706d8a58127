/*
 * Works out the lowest and highest price for a bid from the item's limits, its best bid and the
 * player's funds.
 */
#include "Classes/shop/auction/bid_limits.h"

#include <algorithm>
#include <limits>

#include "Classes/shop/auction/kx_team_auction_data.h"

BidLimits BidLimits::of(const AuctionItem& item, const AuctionPlayer* own, u8 kind, u32 balance) {
    const bool inMoney = kind == kMoneyBid;
    BidLimits limits;
    // With a balance of 100 and an own bid of 50 in this currency, the funds are 150.
    limits.funds = s64{balance} + (own && own->kind == kind ? own->price : 0);
    limits.maxPrice = std::min<s64>(limits.funds, inMoney ? item.moneyMax : std::numeric_limits<u32>::max());
    limits.minPrice = std::max<s64>(inMoney ? item.moneyMin : item.diamondMin, 1);
    if (const Bid best = highestBid(item); best.kind == kind)
        limits.minPrice = std::max(limits.minPrice, s64{best.price} + 1);
    return limits;
}

// The upper limit is applied last, so it wins when minPrice is above it.
u32 BidLimits::nearest(s64 price) const { return static_cast<u32>(std::min(std::max(price, minPrice), maxPrice)); }
