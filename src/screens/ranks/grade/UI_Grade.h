#pragma once

#include "ui/kit/Screen.h"

class DataGradeRight;

/// The lasting grade of the account, a level at a time, with the rights that it brings. Its three pop-ups are in
/// UI_Grade.Frames.cpp.
class UI_Grade final : public Screen<UIID_Grade> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

private:
    /// What a right does at a step, which counts from 1.
    static std::string Describe(const DataGradeRight& right, int step);

    void RefreshAll(int gradeLevel, bool reposition);
    void OnSyncGradeInfo();
    void SetMainIcon(int gradeLevel);
    void SetProgress(int level);
    void RefreshList(int level, bool reposition);
    void SetScrollItem(View item, const DataGradeRight& right, bool isLast);
    void RefreshDaily();

    void DisplayAward();
    void GetAward();
    void DisplayUpgradePanel(int id);
    void Upgrade(int id);
    void DisplayEncourageTip();
    void GetBigRight(int id);

    int _oldGradeLevel = 0;
    int _shownLevel = 0;
};
