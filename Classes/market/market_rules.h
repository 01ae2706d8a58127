#pragma once

#include <string>
#include <utility>

#include "kxtek/base/int_types.h"

// The sums of auctions, orders and stalls.

/// "2.33", and "0.01" at least. `roundLarge`: no decimals above 999.
[[nodiscard]] std::string unitPriceText(u32 total, u32 count, bool roundLarge = false);
/// What so many pieces usually fetch. On the curve each further one adds less.
[[nodiscard]] s64 referenceTotal(u32 priceOfOne, bool curve, int count);
/// Whether a price that was named lies below this share of the reference.
[[nodiscard]] bool isPriceCheap(int price, s64 reference, int percent);
/// What comes back of an order's price when it is cancelled.
[[nodiscard]] u32 orderRefund(u32 totalPrice, u32 count, u32 doneCount);
/// The hours may run over midnight; equal ones never open.
[[nodiscard]] bool isWithinHours(int hour, int start, int end);
/// Of "30-39" or "50".
[[nodiscard]] std::pair<u8, u8> levelBounds(const std::string& text);

// These two come from the auction house's script; 0 without it.
[[nodiscard]] int GetAuctionPickupCostMoney(int count, int price, int samePrice);
[[nodiscard]] int GetNeedBBTangCount(int slotsBought, int slotsToAdd);
