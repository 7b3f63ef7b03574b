#pragma once

#include "base/DateTime.h"
#include "core/PlayerManager.h"
#include "core/player/PlayerSocial.h"

class DataBoneBuild;

struct BoneLogInfo {
    std::string name; // of the other player
    int logType = 0, count = 0, changeMoney = 0;
    int64_t time = 0; // ticks

    bool operator==(const BoneLogInfo&) const = default;
};

/// The market in which bones are bought and sold. Each day gives the player one of the two roles, a price and a stock.
class BonemarketManager : public PlayerManager<BonemarketManager> {
public:
    using Partner = Ptr<PlayerSocial::FriendData>;
    enum Role { Buyer = 1, Seller };
    enum Building { OwnLimit = 1, BuyLimit, Profit, Reduce };
    enum Tie { Myself, Friend, GuildMember }; // a partner's `boneFlag`

    /// When the next market day begins.
    DateTime RefreshTime() const;
    /// The market hasn't been opened yet on this game day.
    bool IsFirstLoginToday();
    void SetBoneLoginTime();

    /// Rebuilds `friendTempList`: the player, his friends, his guild, and an entry of id -1 while he has room for
    /// another friend.
    std::vector<Partner>& GetTempFriendList();
    Partner GetFriendInfo(int userId) const;
    void UpdateMyInfo(); // the player's own entry among his friends
    /// In every list that knows that player.
    void SetStockOf(int userId, int stock);

    int GetLevelByType(int type) const;
    /// The row of a building at its present level.
    Maybe<const DataBoneBuild> BuildingOf(int type) const;
    bool IsCanBuildMarket();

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
    std::vector<BoneLogInfo> boneLogList; // newest first
    std::vector<Partner> friendTempList;

private:
    void AddGuildMembers(int leastLevel);
};
