#pragma once

#include "core/EventParam.h"
#include "core/player/PlayerEvents.h"

struct PlayerEvents::LimitData {
    int Id = 0;
    int TypeId = 0;
    int limitCount = 0;
    Dict<int, int> chooseDic;
};

struct PlayerEvents::LimitDataWithRed {
    int Id = 0;
    int TypeId = 0;
    int limitCount = 0;
    int IsRed = 0;
};

struct PlayerEvents::LimitHeroChestData {
    int TypeId = 0;
    int ChestType = 0;
    int Count = 0;
};

struct PlayerEvents::ChestData {
    int TypeId = 0;
    int Count = 0;
    int IsNormal = 0;
};

struct PlayerEvents::TaskData {
    int Id = 0;
    int TypeId = 0;
    int Step = 0;
    int State = 0;
    int Count = 0;
};

struct PlayerEvents::NoticeData {
    int UserId = 0;
    std::string RoleName, ItemName;
    DateTime LastUpdateTime;
    int BlockId = 0;
    int TypeId = 0, SubType = 0;
    int ItemNum = 0;
};

/// What the player did in the running event activities.
struct PlayerEvents::EventActivityData {
    std::vector<Ptr<ChestData>> TreasurehuntList;
    std::vector<Ptr<LimitData>> PurchasesActivity, DiamondActivity;
    std::vector<Ptr<TaskData>> TaskList;
    std::vector<Ptr<LimitHeroChestData>> LimitHeroChestList;
    std::vector<Ptr<NoticeData>> NoticeList;

    /// The purchases or the diamond offers of one activity type.
    std::vector<Ptr<LimitData>> GetListByType(int type, bool isPurchase) const;
};

/// The first place of the world boss.
struct PlayerEvents::WorldPvBossFirst {
    int startTime = 0, duration = 0;
    int leader = 0;
    std::string leaderName;
    int currentClothesId = 0, currentTitleId = 0;
    std::string ClubName;
    int Score = 0;
    int GuildId = 0;
};

struct GemWishInfo {
    int remainNum = 0;
    bool isOpen = false;
};

struct GroupGiftData {
    int id = 0;
    int64_t timeLimitDate = 0; // the end of the offer
};

/// A random offer of the shop.
struct ShopGoodsInfo {
    int id = 0;
    int BuyTimesToday = 0;
};

/// Asks an open screen to show one of its pages.
struct SelectParam : EventParam {
    int target_frame = 0;
    int subParam = -1; // -1: no choice within the page
};
