#pragma once

#include "screens/events/hub/EventTab.h"

/// A board of 5 x 5 missions. Each finished line and column has an award: ids 1 to 5 and 6 to 10.
class FiveInARowTab final : public EventTab {
public:
    void Refresh() override;
    void Tick() override;

private:
    void Initialize() override;
    void OnShow() override;
    void OnHide() override { Ui("Page_Get").Hide(); }

    void RefreshWuZi();
    void InitTask();
    void ClickOnChess(int index);
    void AwardBtnType(int line, int column);
    void ShowAwardBlock(View block, int number, int awardId);
    void ClickOnGetAward();
    void ShowAwardList();
    void Bt_ReceiveClick(int awardId);

    int _selected = 0; // a cell's index
};
