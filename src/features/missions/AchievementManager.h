#pragma once

#include "base/Dict.h"
#include "core/PlayerManager.h"
#include "features/missions/ReportQueue.h"

#include <vector>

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

struct AchievementInfo {
    int progress = 0;
    bool isReward = false; // its award is taken
};

/// Keeps the achievements as the server tells them, reports what duels add, and paces the banners. All achievements of
/// one category (`type`) share a counter.
class AchievementManager : public PlayerManager<AchievementManager> {
public:
    struct Standing {
        int points = 0; // of the achievements whose award is taken
        int level = 0;
        int threshold = 0; // the points that end it; the top level goes on beyond them
    };

    AchievementManager();

    /// Counts an event of a duel; it goes out within two seconds.
    void CheckSendMassage(AchievementType type, int count, int analysisID);
    /// Before a report goes out: remembers from where its category starts.
    void UpdateToCheckDisplayFinishDic(int id);
    void UpdateAchievement(int id, int count, int isReward);
    void Update() override;
    void SendReports() { _reports.Send(); }

    int GetAchievementProgress(int id) const;
    bool GetIsAchievementFinish(int id) const;
    bool GetCanAchievementGetAward(int id) const;
    bool IsAchievementClaimed(int id) const { return GetIsAchievementFinish(id) && !GetCanAchievementGetAward(id); }
    bool GetAchievementCanGetAward(int type) const;
    /// Categories, not achievements.
    int GetCanGetRewardAchievementCount() const;
    int GetFinishedAchieveCount() const;
    /// The id of the first of that category that is unfinished or unclaimed, else of its last.
    int GetCurrentProgressingAchievement(int type) const;
    Standing GetStanding() const;

private:
    void CheckDisplayFinish(int id);
    void ShowNextBanner(float seconds);

    Dict<int, AchievementInfo> _achievementIDDic;
    Dict<int, int> _achievementTypeDic; // never goes down
    Dict<int, int> toCheckDisplayDic; // the progress before the last report
    std::vector<int> toDisplayList;
    float timer = -1; // of the banner; negative while none shows
    float sendTimer = 0;
    ReportQueue _reports;
};
