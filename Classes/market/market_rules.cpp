/*
 * Works out prices, refunds, opening hours and level ranges from plain arguments without keeping
 * state; two costs are left to script formulas.
 */
#include "Classes/market/market_rules.h"

#include <algorithm>
#include <cmath>

#include "Classes/ui/util/formulas.h"
#include "kxtek/base/string_format.h"
#include "kxtek/base/strings.h"

std::string unitPriceText(u32 total, u32 count, bool roundLarge) {
    // A count of 0 is taken as 1, which avoids a division by zero.
    const double price = std::max(static_cast<double>(total) / std::max(count, 1u), 0.01);
    return kxStringFormat(roundLarge && price > 999 ? "{0%.0f}" : "{0%.2f}", price);
}

s64 referenceTotal(u32 priceOfOne, bool curve, int count) {
    constexpr double kCurveExponent = 1.55f;
    if (!curve) return s64{priceOfOne} * count;
    // With 100 for one, a single piece gives 100, but ten give 645 instead of 1000.
    return static_cast<s64>(2.0 * priceOfOne * std::pow(count, kCurveExponent) / (count + 1));
}

bool isPriceCheap(int price, s64 reference, int percent) {
    return price > 0 && 100.0 * price < static_cast<double>(reference) * percent;
}

u32 orderRefund(u32 totalPrice, u32 count, u32 doneCount) {
    // The done share is rounded down, so 100 for 3 with 1 done returns 67. The u64 keeps the
    // product from overflowing, and the min keeps the refund from dropping below 0.
    return count == 0 ? totalPrice
                      : totalPrice - static_cast<u32>(u64{totalPrice} * std::min(doneCount, count) / count);
}

bool isWithinHours(int hour, int start, int end) {
    // From 22 to 2, the hours 23 and 1 are inside and 2 is not.
    return start <= end ? start <= hour && hour < end : start <= hour || hour < end;
}

std::pair<u8, u8> levelBounds(const std::string& text) {
    const auto level = [](const std::string& digits) {
        return static_cast<u8>(std::clamp(stringToInt(digits), 0, 255));
    };
    const std::size_t dash = text.find('-');
    // Without a dash "50" gives 50 for both bounds.
    return {level(text.substr(0, dash)), level(dash == std::string::npos ? text : text.substr(dash + 1))};
}

int GetAuctionPickupCostMoney(int count, int price, int samePrice) {
    return callFormula(kAuctionFormulas, "GetAuctionPickupCostMoney", count, price, samePrice);
}

int GetNeedBBTangCount(int slotsBought, int slotsToAdd) {
    return callFormula(kAuctionFormulas, "get_add_pickup_num_cost_bbtang", slotsBought, slotsToAdd);
}
