#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Maybe.h"
#include "core/PlayerManager.h"

#include <optional>
#include <string>
#include <vector>

class DataChampionConfig;
class DataRankStar;
class DataSaleGiftBag;

struct SaleGiftBagInfo {
    int id = 0, boughtCount = 0;
};

struct TreasureShopInfo {
    int id = 0, boughtCount = 0;
    DateTime endTime;
};

struct DailyRechargeInfo {
    int id = 0;
    bool isGet = false;
};

struct RankStarInfo {
    int id = 0;
    bool isGet = false;

    Maybe<const ::DataRankStar> DataRankStar() const;
    Maybe<const ::DataChampionConfig> DataChampionConfig() const; // of the grade below the reward's
};

/// How far the player has come in the running events. Replies write it; it raises no events.
class EventData : public PlayerManager<EventData> {
public:
    struct SignInData {
        std::string icon, title;
        int seconds = 0; // until its day; 0 when it can be signed for now
    };
    struct ScratchCardEvent {
        int subId = 0, itemId = 0, count = 0;
    };

    // EventData.Purchases.cpp
    /// An empty text leaves its list as it is.
    void UpdatePurchase(std::string_view firstPurchaseStr, std::string_view totalPurchaseStr);
    bool IsFirstCanGet() const;
    bool IsFirstAllGet() const;
    bool IsTotalCanGet() const;
    bool IsTotalAllGet() const;

    /// How often it can still be bought.
    int GetSaleBoughtCount(const DataSaleGiftBag& bag) const;
    bool IsSaleShopActive() const;
    bool CanGetSaleDayFreeGift() const { return HasFreeBag(1); }
    bool CanGetSaleWeekFreeGift() const { return HasFreeBag(2); }
    bool CanGetSaleMonthFreeGift() const { return HasFreeBag(3); }

    Maybe<const DailyRechargeInfo> GetDailyRechargeInfo(int id) const;
    Maybe<const DailyRechargeInfo> GetDailyRechargeInfoNew(int id) const;
    bool IsToadyAwardAllGet() const;
    bool IsToadyAwardAllGetNew() const;
    bool IsCanGetDailyAward() const;
    bool IsCanGetDailyAwardNew() const;
    bool IsToadyPurchaseGet() const;
    bool BDailyFirstCan() const { return IsDailyFirstReached() && dailyRechargeState < 1; }
    bool BDailyFirstGeted() const { return IsDailyFirstReached() && dailyRechargeState > 0; }

    int GetLimitShopBoughtCount(int activityId, int id) const;
    int GetTreasureBoughtCount(int id) const;
    bool IsOpenLimitShop() const;
    bool IsOpenFate() const;
    void SkipToLimitShop(int activityType) const;

    bool CanShowOpenServerNew() const;
    /// The gifts that are unlocked now count as seen.
    void SetOpenServerNew();
    int GetOpenServerBoughtCount(int id) const;
    /// The next award of the cumulative sign-in that is worth showing.
    std::optional<SignInData> GetSignInData() const;

    // scratch card and five in a row
    bool IsSuperAward(const ScratchCardEvent& cell) const;
    int GetGGLWinTarget() const;
    bool GetIsAward() const;
    std::string GetAwardCount() const;
    bool CheckWuZiLianZhuGet(int wuziId) const;
    int CountWuZiDone(const std::vector<int32_t>& missions) const;
    void UpdateWuZiLianZhuProgress(int type, int step, int param);
    bool CheckWuziGetState() const;

    // grades and their stars
    Maybe<const RankStarInfo> GetRankStarInfo(int id) const;
    bool CanTake(const RankStarInfo& reward) const;
    float WayToGrade(int gradeId) const; // from the grade below it, 0 to 1
    bool isCanGetRankStarReward() const;
    int GetRankStarRewardIndex() const;
    int GetPlayerGradeId() const;
    int GetPlayerGradeId(int score) const;
    int GetPlayerScore(int gradeId) const; // with which the grade ends; below the first one the player's best
    int GetStarCountByGrade(int gradeId) const;
    std::string GetIconByGrade(int gradeId) const;
    float GetCurrentRankSlider() const;
    bool isCanGetRankOneKey() const;

    std::vector<int> firstPurchase, totalPurchase; // 1: can be claimed; above: claimed
    std::vector<SaleGiftBagInfo> saleList;
    std::string dailyGroup, dailyGroupNew;
    std::vector<DailyRechargeInfo> dailyRechargeList, dailyRechargeListNew;
    bool buyWeekCard = false, buyWeekCardNew = false;
    DateTime weekCardStartTime, weekCardStartTimeNew;
    int dailyRechargeCount = 0, dailyRechargeState = 0, dailyOneKeyBuy = 0;
    Dict<int, std::vector<SaleGiftBagInfo>> limitShopDic; // by activity
    Dict<int, std::vector<TreasureShopInfo>> treasureShopDic;
    int openServerGroup = 0;
    std::vector<SaleGiftBagInfo> openServerList;

    std::optional<std::vector<int>> differentAniList; // animals that the battle pass has counted, once it told
    int ScratchCardItemCount = 0, ScratchCardTotalCount = 0, ScratchCardGetCount = 0;
    std::string ScratchCardAwardStr; // the tiers taken in this cycle, joined by ","
    std::vector<ScratchCardEvent> ScratchCardEventList;
    std::vector<int> wuziGetList;
    Dict<int, int> wuziProgressDic; // by mission
    bool IsInUIRequest = false; // the hub has asked for that progress
    bool sendManage = false; // the streak's cards were claimed from a battle's result
    std::vector<RankStarInfo> rankStarList; // sorted by id

private:
    bool HasFreeBag(int kind) const;
    bool IsDailyFirstReached() const;
    std::vector<int> UnseenOpenServerGifts() const;
};
