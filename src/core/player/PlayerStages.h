#pragma once

#include "base/Dict.h"
#include "base/Maybe.h"

#include <deque>
#include <vector>

/// How far the player has come in the stages, and rewards that wait to be shown. Stage kind 1 is normal, any other
/// elite.
class PlayerStages {
public:
    /// Of the current `PlayerData`.
    static PlayerStages& Instance();

    struct RewardData;
    struct StageData;
    struct StageInfo;

    void InitStageInfo();
    void UpdateStage(int id, const std::vector<int>& stars, int replayCD, int fightSweepCount, int eliteBuyCount);
    void UpdateStageFightSweepCount(int id, int fightSweepCount, int eliteBuyCount);
    void UpdateChapterGiftInfo(int chapter, const std::vector<int>& list, int stageType);
    Ptr<StageData> GetStage(int id) const;
    int GetCurrentMaxPass(int stageType) const;
    int GetMaxThreeStarStage(int stageType) const;
    /// The next stage to play.
    int GetMaxPassStage(int stageType) const;
    int GetChapterSumStar(int chapter, int stageType) const;
    void EnqueneRewards(const std::vector<RewardData>& rewards);
    /// Empty when nothing waits.
    std::vector<RewardData> DequeneRewards();
    void TryShowRewardsMsg();

    Ptr<StageInfo> stageInfo;
    std::deque<std::vector<RewardData>> server_rewards;
    Dict<int, std::vector<int>> ChapterGiftDic, EliteChapterGiftDic;

protected:
    ~PlayerStages() = default;
};
