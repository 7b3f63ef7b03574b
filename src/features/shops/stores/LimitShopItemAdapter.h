#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"

/// How often a limit begins anew: the first number of a row's limit.
namespace LimitPeriod {
enum : int { None, Day, Week, Month, Ever };
}

/// The player's purchases of one row of a shop in the row's period.
class LimitShopItemAdapter {
public:
    using Records = Dict<int, Ptr<LimitShopItemAdapter>>; // by row

    /// Of "row,ticks,count;…". What is damaged is left out.
    static Records GetDictionary(std::string_view list);
    static std::string GetString(const Records& dic);
    /// Drops the records whose period has passed, and those of rows that `timeType` has no period for.
    static void Check(Records& dic, const Dict<int, int>& timeType);
    static DateTime GetMonday(DateTime date);

    int TableID = 0;
    DateTime LastPurchaseTime;
    int Count = 0;
};
