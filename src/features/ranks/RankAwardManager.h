#pragma once

#include "core/EventParam.h"
#include "core/PlayerManager.h"

#include <optional>
#include <string>

/// Somebody who has reached an award's value.
struct RankAwardInfo {
    int id = 0; // of the award
    int userId = 0;
    int64_t reachTime = 0; // ticks
    std::string name {};
};

struct FirstRankPlayerInfo {
    int userId = 0;
    int value = 0; // below 1: nobody leads
    std::string name {};
    int level = 0, leadId = 0, topDays = 0;
    std::string guildName {};
    int guildIcon = 0, titleId = 0;
};

/// For the best animal or treasure, the extras are its id, level and stars.
struct RankPlayerInfo {
    int id = 0;
    std::string name {};
    int value = 0;
    std::string guildName {};
    int level = 0, likeCount = 0, topDays = 0;
    int extraParam_1 = 0, extraParam_2 = 0, extraParam_3 = 0;
};

struct MyRankInfo {
    int rank = 0, value = 0;
    int extraParam_1 = 0, extraParam_2 = 0, extraParam_3 = 0;
};

struct HonorLikeParam : EventParam {
    bool isReset = false; // else the answer to a like
    int64_t addMoney = 0;
};

/// The honour rank: its lists, who leads them, and the awards that all may take once somebody has reached them.
/// A "list" is an `EOtherRankType`, a "kind" a `HonorRankType`.
class RankAwardManager : public PlayerManager<RankAwardManager> {
public:
    static constexpr int kTaken = 1; // an award's state

    /// Records of ten fields; one with more or fewer is skipped. An empty text changes nothing.
    void UpdateFirstPlayerInfo(std::string_view rankStr);
    void UpdateAwardRed();

    /// Whether the ranking of a list, or its awards, may be asked for again.
    bool IsRequestRankCdReady(int type, bool isAward) const;
    void RefreshCdDic(int type, bool isAward);
    bool IsRequestFirstPlayerInfo() const;

    bool IsGetRankAwardById(int id) const { return !GetReachPlayer(id).empty(); }
    std::vector<RankAwardInfo> GetReachPlayer(int id) const;
    std::optional<RankAwardInfo> GetReachFirstPlayer(int id) const;
    /// The first place has come as far as the award asks.
    bool IsFirstReachTask(int id) const;
    bool IsShowRed() const;
    bool IsShowRed(int type) const;
    static bool SortPlayerByTime(const RankAwardInfo& a, const RankAwardInfo& b) { return a.reachTime < b.reachTime; }

    Dict<int, std::vector<RankAwardInfo>> rankAwardDic; // by kind
    Dict<int, FirstRankPlayerInfo> firstRankPlayerInfoDic; // by kind
    Dict<int, std::vector<int>> likeDic; // by kind: whom the player has liked today
    Dict<int, int> getRankAwardState, AwardRedDic; // by award
    Dict<int, std::vector<RankPlayerInfo>> RankPlayerInfoDic; // by list
    Dict<int, MyRankInfo> MyRankInfoDic; // by list
    Dict<int, int64_t> requestRankAwardTime, requestRankTime; // by list: seconds since the start
};
