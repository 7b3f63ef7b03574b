#pragma once

/// A gift for the ranked wins of one day.
struct DailyGift {
    int wins = 0;
    int awardType = 0; // less one: its place among the day's award states
};
inline constexpr DailyGift kDailyGifts[] = { { 1, 1 }, { 3, 2 }, { 5, 4 } };
inline constexpr int kDailyGiftWins = 5; // for the last one
inline constexpr int kDailyGiftItem = 80006; // stands for what is inside
