#pragma once

#include "ui/kit/Screen.h"

/// Once a week, on Saturday or Sunday, the highest stage passed pays diamonds. Its days are those of the calendar.
class UI_StageWeeklyReward final : public Screen<UIID_StageWeeklyReward> {
public:
    void Refresh() override;

private:
    void ShowStageProgress();
    /// Marks on the bar what the stage `num` steps into the stretch would pay.
    void levelAward(View target, int num);
    void ShowTime();
    void OnClickGetBtn();

    int starCounts = 0; // the highest stage passed
    int levelNum = 1; // the bar shows a stretch of so many stages
    int _stretchStart = 0; // the stage before them
};
