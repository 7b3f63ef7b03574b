/*
 * Stores the player's daily and event progress as plain public fields, with no logic of its own.
 * Other code reads and writes them directly, so the initial values below are what holds until it
 * has done so. Nothing in the class resets a count when the day changes.
 */
#pragma once

#include "base/DateTime.h"

#include <cstdint>
#include <string>
#include <vector>

/// Sign-in, missions, adverts and what the main screen has shown.
class PlayerDaily {
public:
    /// Of the current `PlayerData`.
    static PlayerDaily& Instance();

    // The two `NeedOpen` flags start as true, so they ask for their screens until something clears
    // them.
    bool IsSignInToday = false, NeedOpenSignIn = true, NeedOpenMissionUI = true, BShowEveryDayWizzleReward = false;
    int SignInDays = 0, First7DaysSigninTimes = 0, TodayAddMissionTimes = 0, TodayFreeBattleWinMoney = 0;
    // A raw 64-bit value, unlike the `DateTime` entries of `MainUIWatchAdsTimeList`.
    int64_t LastRefreshMissionTimeData = 0;
    // Three of these don't start at 0: `CurMonthSigninDays` at 5, `RestRepairCounts` at 3 and
    // `GetStarAwardLevel` at 1. Keep that in mind when clearing the group.
    int CurMonthSigninDays = 5, CumulativeSigninDays = 0, CumulativeSigninTurn = 0, TodayRefreshMissionTimes = 0,
        todayMissionKillAnimalCounts = 0, MissionAwardCount = 0, EverydayBattleMissionWinTimes = 0, OnlineDays = 0,
        OnlineExchange = 0, TodayWinStreakGetScratchCardIndex = 0, today_share_pic_times = 0, RestRepairCounts = 3,
        TodayArcadeWinTimes = 0, TodayArcadeStreakWin = 0, TodayArcadeStreakWinNow = 0, LastDayStreakWin = 0,
        ToadyAcradeWinStreak_ScratchCard = 0, TodayPVEQuickBattleCounts = 0, WeeklyRewardStageID = 0,
        GetStarAwardLevel = 1, TodayRankWatchAdsCounts = 0, TodayChsetCDWatchAdsCounts = 0, MainUIWatchAdsCounts = 0,
        TodayMainUIWatchAdsCounts = 0;
    bool IsCumulativeSigninToday = false, MarrowbyBindSuccess = false, isGetThreeCardAward = false,
         WeeklyTrialSweepBuy = false, HasGetQuestAward = false, HasGetQuest2Award = false, HasAnswerQuest = false,
         HasAnswerQuest2 = false;
    std::string SupperSigninStr, MissionAwardStr;
    std::vector<DateTime> MainUIWatchAdsTimeList;
    // Both lists start empty, so check the size before reading by index.
    std::vector<int> EverydayBattleMissionGetAwardState, TotalMonthSignInGiftList;

    // The main screen and outside memberships
    bool bMainHorizontalEventSwitchOpen = false, HasShowMainAds = false, HasShowTreeCard = false, NeedOpenShop = false,
         HasShowSundayEvent = false, HasShowTieAskmsg = false, HasOpenThreeCard = false, HasShowFestivalShop = false,
         HasShowGroupGift = false, IsGetQQBlueVIPDailyAward = false, IsGetQQBlueVIPNewBeeAward = false,
         IsOpenQQBlueVip = false, IsOpenSuperQQBlueVip = false, IsOpenExpandQQBlueVip = false,
         IsOpenYearQQBlueVip = false, IsGetQQGameNewBeeAward = false, IsGetQQGameDailyAward = false;
    int QQBlueVipLevel = 0, QQBlueVipLevelByUserId = 0, QQOpenBlueVipLevelByUserId = 0, OpenQQYearQQBlueVipByUserId = 0,
        UpgradeQQBlueVipAward = 0, LastQQGameAwardLevel = 0;
    std::vector<int> ShowCostRedPoint;

protected:
    // With the destructor protected, the class can serve as a base but not as a variable of its
    // own.
    ~PlayerDaily() = default;
};
