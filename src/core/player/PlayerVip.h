/*
 * Keeps the player's VIP state in public fields and answers questions from it. The VIP checks rest
 * on the two day counters in `VipRest` alone, so the level doesn't affect them.
 */
#pragma once

#include "base/Dict.h"
#include "base/Maybe.h"

#include <array>
#include <string>
#include <vector>

class DataVIP;

/// VIP level and days.
class PlayerVip {
public:
    /// Of the current `PlayerData`.
    static PlayerVip& Instance();

    bool IsVip() const { return IsChestVip() || IsBattleVip(); }
    bool IsChestVip() const { return VipRest[0] > 0; }
    bool IsBattleVip() const { return VipRest[1] > 0; }
    int MaoxianVIPRestDay() const { return VipRest[1]; }
    int BaoxiangVIPRestDay() const { return VipRest[0]; }
    // A sum, not the longer of the two: 3 chest days and 4 adventure days give 7.
    int GetRestVIPDays() const { return VipRest[0] + VipRest[1]; }
    Maybe<const DataVIP> VipData() const;

    int _vipLevel = 0, VipExp = 0, VIPExpNew = 0, VIPLevelNew = 0, AskBuyVip = 0;
    std::string VIPExclusiveGift;
    std::array<int, 2> VipRest = {}; // days left: chests, adventure
    Dict<int, int> VipShopBuyStateDic;
    std::vector<int> VipBuyTimes, VipSignList;

protected:
    ~PlayerVip() = default;
};
