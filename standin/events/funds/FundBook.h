#pragma once

#include "standin/Keeper.h"

#include <map>

/// What a player has of a fund.
struct FundBook {
    void Keep(Keeper& keep) { keep(activity, taken, bought, completed, days, signedToday); }
    int activity = 0; // the calendar's entry that it is kept for
    std::map<int, int> taken; // by goal
    std::map<int, int> bought; // by period, as are the following
    std::map<int, int64_t> completed;
    std::map<int, int> days, signedToday; // of the beasts' contracts
};

struct FundBooks {
    static constexpr auto kSavedAs = "funds";
    void Keep(Keeper& keep) { keep(byEvent); }
    std::map<int, FundBook> byEvent;
};
