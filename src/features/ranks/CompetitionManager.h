#pragma once

#include "core/PlayerManager.h"

#include <optional>
#include <string>

struct CompetitionRankInfo {
    int rank = 0, userId = 0;
    std::string name {};
    int score = 0;
    int topActorId = 0; // above 0: an entry of the podium, with its animal
    int groupType = 0;
};

/// The competition of seven days. A `type` is a `CompetitionBattleType`.
class CompetitionManager : public PlayerManager<CompetitionManager> {
public:
    using Ranking = std::vector<CompetitionRankInfo>;

    static int GetScoreType();
    static int GetTomorrowScoreType();
    /// Empty for what has no name.
    static std::string GetTypeName(int type);
    static std::string GetScoreName(int type);
    static std::string GetGroupName(int group);
    /// How many of the day's award hours have passed.
    static int GetAwardTimeStep();
    /// Opens the screen where that measure grows.
    static void SkipToPanel(int type);
    static bool SortRank(const CompetitionRankInfo& a, const CompetitionRankInfo& b) { return a.rank < b.rank; }

    std::optional<CompetitionRankInfo> GetMyRankInfo(int type) const;
    Ranking GetTopInfoList(int type) const;
    /// Everybody once.
    Ranking GetRankInfoList(int type) const;
    bool IsCanGetScoreAward() const;
    bool HasTaken(int scoreAward) const;

    int mysmallAward = 0, myWorship = 0; // timed awards taken today, as the first and as anybody else
    int myScore = 0;
    std::vector<int> myScoreAwardList; // taken
    Ranking rankInfoList; // today's
    Dict<int, Ranking> logInfoDic; // of earlier days, by type

private:
    Ranking ListOf(int type) const { return type == GetScoreType() ? rankInfoList : logInfoDic.Get(type); }
};
