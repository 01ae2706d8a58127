#pragma once

#include "kxtek/base/int_types.h"

class AuctionItem;
struct AuctionPlayer;

/// What the player may bid for an item in one currency.
struct BidLimits {
    /// `own` is his standing on the item, or null.
    [[nodiscard]] static BidLimits of(const AuctionItem& item, const AuctionPlayer* own, u8 kind, u32 balance);

    [[nodiscard]] bool allowsAny() const { return minPrice <= maxPrice; }
    /// The nearest price that may be sent; where there is none, the most that he could give.
    [[nodiscard]] u32 nearest(s64 price) const;

    s64 minPrice = 1;  // never 0, which would be a pass
    s64 maxPrice = 0;
    s64 funds = 0;  // his balance and the bid that he would take back
};
