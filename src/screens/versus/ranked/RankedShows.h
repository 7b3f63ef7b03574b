#pragma once

#include "screens/tips/levelup/UI_LevelUp.h"

/// Counts a ranked battle's points on to the score. Stars and grade follow the counter.
class RankScoreShow final : public CelebrationShow {
public:
    void OnFrame() override;

private:
    void Refresh() override;
    Routine ShowScoreChange();
    void Step(int to);
    void ShowGrades();
    void RefreshStar();
    void Dismiss();

    int score_before = 0; // the counter
    float _shownFor = 0;
};

class GradeChangeShow final : public CelebrationShow {
    void Refresh() override { ShowGradeChange(Param().grade_before, Param().grade_after, Param().gain_frame_id); }
    void ShowGradeChange(int before, int after, int gainedFrame);
};

class SeasonResultShow final : public CelebrationShow {
    void Refresh() override { ShowLastSeasonResult(Param().score_last_season); }
    void ShowLastSeasonResult(int score);
};
