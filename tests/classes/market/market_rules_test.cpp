/*
 * Pins down the market's arithmetic at its edges: rounding, zero counts, products beyond 32 bits
 * and hours past midnight.
 */
#include "Classes/market/market_rules.h"

#include <gtest/gtest.h>

namespace {

TEST(MarketRules, UnitPricesHaveAFloorAndLargeOnesNoDecimals) {
    EXPECT_EQ(unitPriceText(7, 3), "2.33");
    EXPECT_EQ(unitPriceText(1, 300), "0.01");
    // A count of 0 is priced like a count of 1 instead of dividing by zero.
    EXPECT_EQ(unitPriceText(5, 0), "5.00");
    EXPECT_EQ(unitPriceText(999, 1, /*roundLarge=*/true), "999.00");
    EXPECT_EQ(unitPriceText(5000, 2, /*roundLarge=*/true), "2500");
}

TEST(MarketRules, ALowPriceIsMeasuredAgainstTheReference) {
    for (const auto& [count, total] : {std::pair{1, 100}, {2, 195}, {3, 274}, {10, 645}})
        EXPECT_EQ(referenceTotal(100, /*curve=*/true, count), total) << count;
    // Half of 274 is 137: a price must lie below that to be cheap, and 0 doesn't count as a price.
    EXPECT_TRUE(isPriceCheap(136, 274, 50));
    EXPECT_FALSE(isPriceCheap(137, 274, 50));
    EXPECT_FALSE(isPriceCheap(0, 274, 50));
    // 50,000,000 * 99 is 4.95 billion, more than 32 bits hold.
    EXPECT_TRUE(isPriceCheap(100'000, referenceTotal(50'000'000, /*curve=*/false, 99), 50));
}

TEST(MarketRules, ARefundFavoursThePlayerAndDoesNotWrap) {
    // Two of three are left: 66.67 is rounded up to 67. In the next line the product passes 2^32
    // before it is divided.
    EXPECT_EQ(orderRefund(100, 3, 1), 67u);
    EXPECT_EQ(orderRefund(999'999, 9999, 5000), 499'950u);
    EXPECT_EQ(orderRefund(100, 0, 0), 100u);
    EXPECT_EQ(orderRefund(100, 3, 4), 0u);
}

TEST(MarketRules, HoursMayRunOverMidnight) {
    // The start hour is open and the end hour closed; equal hours mean closed all day.
    const struct {
        int start, end;
        const char* open;  // by hour
    } kCases[] = {
        {8, 22, "........##############.."}, {20, 2, "##..................####"}, {0, 0, "........................"}};
    for (const auto& c : kCases)
        for (int hour = 0; hour < 24; ++hour)
            EXPECT_EQ(isWithinHours(hour, c.start, c.end), c.open[hour] == '#')
                << c.start << '-' << c.end << ' ' << hour;
}

TEST(MarketRules, LevelTextsAreARangeOrOneLevel) {
    EXPECT_EQ(levelBounds("30-39"), (std::pair<u8, u8>{30, 39}));
    EXPECT_EQ(levelBounds("50"), (std::pair<u8, u8>{50, 50}));
    EXPECT_EQ(levelBounds("any"), (std::pair<u8, u8>{0, 0}));
}

}  // namespace
