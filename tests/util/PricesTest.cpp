/*
 * Checks a rising price list, also read beyond its end or empty, and the price of a waiting time.
 */
#include "util/goods/Prices.h"

#include <gtest/gtest.h>

TEST(Prices, RiseUntilTheLastWhichRepeats)
{
    const int prices[] = { 10, 20, 50 };
    EXPECT_EQ(Prices::Rising(prices, 0), 10);
    EXPECT_EQ(Prices::Rising(prices, 2), 50);
    EXPECT_EQ(Prices::Rising(prices, 9), 50);
    EXPECT_EQ(Prices::Rising({}, 0), 0);
}

TEST(Prices, WaitingCostsADiamondForEveryFiveMinutesBegun)
{
    EXPECT_EQ(Prices::OfWaiting(-1), 0);
    EXPECT_EQ(Prices::OfWaiting(1), 1);
    EXPECT_EQ(Prices::OfWaiting(300), 1);
    // The 301st second begins a second five minutes.
    EXPECT_EQ(Prices::OfWaiting(301), 2);
}
