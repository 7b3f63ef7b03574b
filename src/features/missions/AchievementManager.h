#pragma once

#include "core/PlayerManager.h"

/// What the achievements count.
enum class AchievementType : int {
    打掉动物 = 1, // animals knocked out, by type
    动物打掉 = 2, // … by what knocked them out
    翻盘胜利 = 3, // victories after a bad start
    完美胜利 = 4, // … without a loss
    模式胜利 = 6, // … by kind of battle
    多杀 = 7, // several in one turn
    打掉板 = 12, // boards broken, by type
    进行对战 = 13, // battles
};

/// Counts what the player achieves.
class AchievementManager : public PlayerManager<AchievementManager> {
public:
    int GetFinishedAchieveCount();
    int GetCanGetRewardAchievementCount();
    bool GetIsAchievementFinish(int id);
    int GetAchievementProgress(int id);
    /// The id of the first of that group that is unfinished or unclaimed.
    int GetCurrentProgressingAchievement(int type);
    bool GetCanAchievementGetAward(int id);
    void CheckSendMassage(AchievementType type, int count, int param);
    void UpdateToCheckDisplayFinishDic(int id);
};
