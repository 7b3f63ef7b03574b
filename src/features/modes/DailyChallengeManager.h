#pragma once

#include "base/Dict.h"
#include "core/PlayerManager.h"

#include <vector>

struct DailyChallengeItem {
    int stageId = 0;
    bool isPass = false;
};

/// Stages that are won once and then swept a few times every day.
class DailyChallengeManager : public PlayerManager<DailyChallengeManager> {
public:
    struct Sweeps {
        int cost = 0, count = 0;
    };

    void CreateCommonItemDic();
    void CreateCommonSweepDic();
    void UpdateDailyItem(int stageId, int isPass);
    void UpdateDailySweep(int stageType, int sweepCount) { dailySweepDic.Set(stageType, sweepCount); }

    int GetGradeExtraCount(int typeId);
    /// Today's paid sweeps; below 0, so many free ones are left.
    int PaidSweeps(int stageType);
    /// All that are still possible today.
    Sweeps CheckOnekeySweep(int stageType);
    bool IsPassStage(int stageId); // no stage counts as passed
    bool IsCanChallengeStage(const DailyChallengeItem& item);
    bool IsHavePassStage(int stageType);
    bool IsHaveChallengeStage(int stageType);
    bool HasSomethingFree(int stageType);
    bool IsShowRedPoint();

    Dict<int, std::vector<DailyChallengeItem>> dailyItemDic; // by type
    Dict<int, int> dailySweepDic; // today's, by type
    int battleStageId = 0;
    int battleTableSelect = -1, battleTableIndex = -1; // the tab and the row to come back to
};
