/*
 * Checks that conversion to another number type drops fractions toward zero, stops at the limits
 * of the target and turns NaN into 0.
 */
#include "kxtek/base/saturate.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>

TEST(Saturate, GivesTheNearestValueThatFits) {
    EXPECT_EQ(saturated<int>(-2.9f), -2);
    EXPECT_EQ(saturated<int>(static_cast<float>(INT_MAX)), INT_MAX);  // as a float it is one more
    EXPECT_EQ(saturated<int>(-INFINITY), INT_MIN);
    EXPECT_EQ(saturated<int>(NAN), 0);
    EXPECT_EQ(saturated<int>(UINT_MAX), INT_MAX);
    EXPECT_EQ(saturated<unsigned>(-1LL), 0u);
}
