#pragma once

#include "util/goods/Prices.h"

#include <algorithm>
#include <cstdint>
#include <span>

/// A day's purchases of one resource: first the free ones, then paid ones at rising prices.
struct ResourceAllowance {
    int done = 0;
    int free = 0;
    int total = 0;
    std::span<const int> prices; // in paid diamonds; the last one repeats

    int Left() const { return std::max(total - done, 0); }
    int FreeLeft() const { return std::max(free - done, 0); }

    /// Of the day's purchase with this number, counted from 0.
    int Price(int number) const { return number < free ? 0 : Prices::Rising(prices, number - free); }

    int PriceOfNext(int count) const
    {
        int sum = 0;
        for (int i = 0; i < count; ++i) {
            sum += Price(done + i);
        }
        return sum;
    }

    /// How many of those left today the diamonds pay for.
    int Affordable(int64_t diamonds) const
    {
        int count = 0;
        while (count < Left() && Price(done + count) <= diamonds) {
            diamonds -= Price(done + count++);
        }
        return count;
    }
};
