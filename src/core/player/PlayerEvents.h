/*
 * Declares the part of the player model for limited-time events and tasks. Most of it is plain
 * public state that other code writes directly; the few functions cover what is parsed from text
 * or worked out. The list of taken rebate awards is private, because it counts just for one run of
 * its event and has to be checked against the calendar when read.
 */
#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Maybe.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct DevilLeaderRecord;
struct GemWishInfo;

/// Limited-time events, and tasks.
class PlayerEvents {
public:
    /// Of the current `PlayerData`.
    static PlayerEvents& Instance();

    // Names are enough for the Ptr fields below; code that opens a record needs its definition.
    struct ChestData;
    struct EventActivityData;
    struct LimitData;
    struct LimitDataWithRed;
    struct LimitHeroChestData;
    struct NoticeData;
    struct RankActivityData;
    struct TaskData;
    struct WorldPvBossFirst;

    /// The treasure hunt for weapons.
    struct WeaponXunBaoData {
        int Tickets = 0;
        DateTime LastTakeFreeTime;
        int DailyBuyTicketCount = 0;
        DateTime LastBuyTicketTime;
        int FloorCount = 0;
    };

    // 10 requested and 3 finished leave 7. There is no lower limit, so it turns negative if more
    // are finished than requested.
    int PiggyRestTimes() const { return RequestFinishPiggyTimes - CurFinishedPiggyTimes; }
    void UpdateGemWish(std::string_view wishStr);
    void InitFestivalDic(std::string_view str);
    int GetFestivalItemBuyTimes(int id) const { return festivalDic.Get(id); }
    /// How many magic stones make a gift.
    int SumTakeGiftCount() const;
    // Stones found beyond those that the taken gifts used up, never below 0.
    int GetMagicStoneGiftFinishCount() const;
    // Not const, since it may clear the list. The reference shows later updates too, so copy the
    // list to keep a state.
    const std::vector<int>& Event09HasTakenList();
    void UpdateEvent09Data(DateTime dateTime, std::string_view str, DateTime dailyTime);

    WeaponXunBaoData WeaponXunBao;
    std::string WeaponXunbaoAwardStr;
    int ZhanXingTickets = 0, ZhanXingMaxTickets = 0;
    std::vector<int> ZhanXingExitsItems;
    int FestivalOnLineSec = 0, FestivalAwardIndex = 0, WishCount = 0, WishTaskLiveCount = 0, todayWishShopLevel = 0,
        DevilBattleScore = 0, DevilBattleRank = 0, RandBoxGiftFriendID = 0, RandBoxGiftHeroFriendID = 0,
        RandBoxGiftBoardID = 0, RandBoxGiftHeroBoardID = 0, RandBoxGiftBigRewardGetCount = 0,
        RandBoxGiftAllCountGetCount = 0, CurFinishedPiggyTimes = 0, RequestFinishPiggyTimes = 0, CollectMoneyType = 0,
        MagicStoneMapIndex = 0, MagicStoneCoinDailyCount = 0, MagicStoneTotalFindStoneCount = 0,
        MagicStoneTakeStoneGiftCount = 0, PrayDreamId = 0, PrayPercent = 0, PrayCount = 0, WorldPvBossHighHurt = 0,
        WorldPvBossFightCount = 0, WorldPvBossBuyFightCount = 0, DiceStartPoint = 0, ResourceReturnState = 0,
        PowerTeamLevel = 0;
    int64_t WishEndTime = 0, BeginOfFestivalAwardTimeData = 0;
    bool todayWishShopGet = false, bForceOpenFestival = false, BShowPrayRedNotice = true, SummonXROPen = false,
         SummonSSROPen = false, PowerTeamGet = false;
    DateTime MagicStoneCoinLastBuyTime, Event09DailyReward, Event09LastUpdateTime;
    std::vector<int> WishTargetList, wishShopWishList, WorldPvBossGetAwardList, GetFunctionAwardList,
        GetFunctionLookStateList;
    std::vector<std::vector<int>> WishBigAwardList;
    // InitFestivalDic replaces festivalDic whole; GetFestivalItemBuyTimes reads it by id.
    Dict<int, int> WishProcessAwardDic, SuperGiftDic, WishTaskProcessAwardDic, WishTaskAwardDic, WishTaskStepDic,
        buyWishShopDic, festivalDic;
    Dict<int, Dict<int, int>> WishGiftSelectDict;
    Dict<int, Ptr<TaskData>> wishShopTaskDic;
    std::vector<Ptr<TaskData>> TaskFunctionList;
    // UpdateGemWish fills this in the order of the text, so the position identifies a wish.
    std::vector<Ptr<GemWishInfo>> gemWishList;
    Ptr<EventActivityData> eventActivityData;
    std::vector<Ptr<RankActivityData>> RankActivityDataList;
    Ptr<RankActivityData> MyRankActivityData;
    std::vector<Ptr<DevilLeaderRecord>> WorldPvBossAwardList;
    Ptr<WorldPvBossFirst> FirstData;
    std::vector<Ptr<LimitData>> GoldCatCoinList, SilverCatCoinList, CopperCatCoinList;
    std::vector<Ptr<LimitDataWithRed>> ExchangeBoxList;

protected:
    // Protected, as this class exists just as a base of the model.
    PlayerEvents();
    // Protected and not virtual: deleting through a PlayerEvents pointer doesn't compile.
    ~PlayerEvents() = default;

private:
    std::vector<int> _event09HasTakenList;
};
