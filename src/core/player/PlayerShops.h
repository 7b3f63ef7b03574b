/*
 * Holds the state of the shops, chests and gift packs as public fields, and declares the updates
 * that need more than an assignment. Updates taken from server texts replace the old contents
 * instead of merging with them. Nothing here runs on a timer: expired gift packs stay listed until
 * someone asks for the check.
 */
#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Maybe.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Enough for the pointers below; code that reads their fields must include the full definitions.
struct Giftpack;
struct GroupGiftData;
class LimitShopItemAdapter;
struct ShopGoodsInfo;

/// Shops, gift packs and chests.
class PlayerShops {
public:
    /// Of the current `PlayerData`.
    static PlayerShops& Instance();

    // RefreshSuperChestData fills it by position, so the order of its two fields matters.
    struct SuperChest {
        int count = 0;
        DateTime lastPurchaseTime;
    };

    // To be called before the list is shown, since nothing else in the class removes packs.
    void CheckGiftPackageListTimeOut();
    void UpdateGroupGifrList(int id, int64_t date);
    void RefreshSuperChestData(int count, DateTime lastPurchaseTime) { SuperChestData = { count, lastPurchaseTime }; }
    void RefreshShopDailyItems(DateTime lastPurchaseTime, std::string_view dailyItems);
    // Doesn't touch rankShopGoodsIDs itself; it only sends the ids it has drawn.
    void RefreshRankShopIDs(bool useMoney);
    /// The offers of the timed shop need no update of their own.
    void UpdateTimeLimiteShop(int) { }
    void UpdateUnitChestTimeDataList(std::string_view times, std::string_view ids, int quickCount);

    int ShopLevel = 0, ShopExp = 0;
    // UnitChestIDList runs parallel to UnitChestFinishedTimeDataList below: place 2 in both is the
    // same slot. They come from separate texts, so check both lengths.
    std::vector<int> rankShopGoodsIDs, UnitChestIDList;
    std::vector<Ptr<Giftpack>> giftPackList;
    std::vector<int64_t> UnitChestFinishedTimeDataList;
    int UnitChestCount = 0;
    std::vector<int> GiftIDList;
    int PlayerGetGiftTimes = 0, CurrtenGiftID = 0;
    int64_t LastChooseGiftTimedate = 0, StartLimitShopTimeData = 0;
    int NormalChestBuyTimes = 0, RestPiecesCount = 0, RankShopChangeCounts = 0, TodayGetFreeAnimalTimes = 0,
        TodayGoldBoardSumGet = 0, TodayBuyMoneyBoardTimes = 0, GetSpendDiamondAwardNumber = 0, CoinFirstBuyNumber = 0;
    std::vector<Ptr<ShopGoodsInfo>> ShopGoodsList;
    std::vector<int> timeLimitShopList, LuckChestPropOrderArr;
    bool isShowLimitRedNotice = false;
    Dict<int, Ptr<LimitShopItemAdapter>> XunBaoShopItems, AchieveShopItems;
    int RefreshShopTimes = 0, TodayBuyMedalTimes = 0, TodayHeroCallBuyCount = 0, heroChestCounter = 0,
        ChestSumUseDiamond = 0, TotalChestGet_R = 0, TotalChestGet_SR = 0, TotalChestGet_SSR = 0, RestAutoChestDays = 0,
        BuyWeakAutoChestTimes = 0, ChuanQiBaoXiangState = 0, LuckChestCounts = 0, CanRefreshLuckChestCounts = 0,
        LuckChestHeroIndex = 0, ToShowNewGiftPackage = 0, GroupGiftToSelectID = 0;
    std::string TotalChestTimesStr, TotalChestGetStr;
    std::vector<std::string> HasDisplayedPackList;
    Dict<int, int> ChestCountDic;
    DateTime shopBoxFreeTime1, shopBoxFreeTime2, shopBoxFreeTime3;
    SuperChest SuperChestData;
    DateTime LastShopDailyPurchaseTime;
    Dict<int, int> ShopDailyItemsCount;
    // UpdateGroupGifrList searches it by id and keeps new gifts at the end.
    std::vector<Ptr<GroupGiftData>> groupGiftList;

protected:
    // Protected and not virtual, so the object can't be deleted through a pointer to this class.
    ~PlayerShops() = default;
};
