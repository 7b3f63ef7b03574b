#pragma once

#include "core/PlayerManager.h"
#include "core/player/PlayerFields.h"

/// The market in which bones are bought and sold.
class BonemarketManager : public PlayerManager<BonemarketManager> {
public:
    bool IsFirstLoginToday();
    bool IsCanBuildMarket();
    void UpdateMyInfo(); // the player's own entry among his friends
    Ptr<PlayerFields::FriendData> GetFriendInfo(int userId);

    int boneOwnLimitLevel = 0;
    float boneRatio = 0;
    int boneType = 0;
    int boneSurplusCount = 0;
    int boneAveragePrice = 0;
    int boneBuyLimitLevel = 0;
    int boneProfitLevel = 0;
    int boneReduceLevel = 0;
    int boneAddMoney = 0;
    int recentlyMinPrice = 0, recentlyMaxPrice = 0, recentlyDealBone = 0;
};
