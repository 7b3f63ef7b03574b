/*
 * Holds the player's purchase state as public fields that other code reads and writes directly.
 * Counters start at zero and lists start empty, so a fresh object describes a player who has
 * bought nothing. The fate funds are the exception to plain storage: UpdateFateFund rebuilds their
 * three fields together from the server's texts.
 */
#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "core/player/PlayerEnums.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// What was bought for money: funds, cards, rebates.
class PlayerPurchases {
public:
    /// Of the current `PlayerData`.
    static PlayerPurchases& Instance();

    // A new entry starts with no buyers and nothing claimed.
    struct Benefit {
        int count = 0; // buyers
        std::vector<int> claimed;
    };

    void UpdateFateFund(std::string_view idStr, std::string_view buyStr, std::string_view awardStr);

    std::vector<std::string> CanGetFirstRechargeAwardStateNew;
    int ResourceMoneyRechargeCount = 0, ShenDuanShiRechargeCount = 0, QiangHuaShiRechargeCount = 0,
        TujianJingShiRechargeCount = 0, MofaJieJingRechargeCount = 0, GaoJiShouHunZhuRechargeCount = 0;
    Dict<int, int> DailyDiscountNormalCount, DailyDiscountVipCount;
    // The leading :: is needed because the member has the same name as its key type; without it
    // the name would change its meaning inside the class.
    Dict<::PlayerBenefits, Benefit> PlayerBenefits;
    Dict<int, int> TowerBuys, TowerFunds, LevelBuys, LevelFunds, RankBuys, RankFunds, GrowBuys, GrowFundDic, BeastBuys,
        BeastAwards, BeastSignToday, BeastSignDays;
    Dict<int, DateTime> TowerAllGetTimes, LevelAllGetTimes, RankAllGetTimes, GrowAllGetTimes, freeBoxDic;
    Dict<int, std::string> BeastGroup;
    // After an update, just the funds that are bought or can still be bought.
    std::vector<int> FateIdList;
    // By fund id. The first two numbers in FateBuys are the two parts of a fund, and above 0 means
    // bought. Both may hold funds that FateIdList has dropped.
    Dict<int, std::vector<int>> FateBuys, FateAwards;
    DateTime lastGetDoubleMonthCardAwardTime, lastGetDbMonthCardAwardTime, SmallCardStartTime, BigCardStartTime,
        firstPurchaseLastRefreshTime, LastPurchaseTime;
    int SmallCardContineDays = 0, BigCardContineDays = 0, MonthCardPurchaseCount_1 = 0, MonthCardPurchaseCount_2 = 0,
        MonthCardRestDays_1 = 0, MonthCardRestDays_2 = 0, firstPurchaseAddUpState = 0, firstPurchaseAddUpTodayId = 0,
        CanGetFirstRechargeAwardState_30 = 0, CanGetFirstRechargeAwardState_68 = 0, TotalMonthPurchaseRMB = 0,
        TotalTodayPurchaseRMB = 0, TotalPurchaseRMB = 0, Event09TotalWeekPurchaseRMB = 0, rebackDiamondSumUse = 0,
        TianTianFanLiProgress = 0, TianTianFanLiCycle = 0, bMeiRiShouChongGainToday = 0, MeiRiShouChongProgress = 0,
        LeiJiChongZhiPurchase = 0, OncePurchaseRebateState = 0;
    bool MonthCardIsGetToday1 = false, MonthCardIsGetToday2 = false;
    // Starts with nine fields, so that splitting at the commas works before the first update.
    std::string TotalPurchaseStr = "0,0,0,0,0,0,0,0,0";
    int64_t FirstPurchaseTimeData = 0;
    std::vector<int> rebackDiamondGainList, MeiRiChongZhiGainList, TianTianFanLiGainStr, MeiRiShouChongBigAwardGainList,
        LeiJiChongZhiAwardGainList;
    std::vector<std::vector<int>> LianChongHaoLiProArr, LianChongHaoLiIsGainTodayArr;
    Dict<int, bool> PopGiftDict;

protected:
    // Protected and not virtual, so the object can't be deleted through a pointer to this class.
    ~PlayerPurchases() = default;
};
