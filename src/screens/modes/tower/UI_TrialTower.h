#pragma once

#include "ui/kit/Screen.h"

class DataTrialGift;

/// The tower: its floors, the one that was chosen, the rewards that have gathered, and the gifts for floors reached.
class UI_TrialTower final : public Screen<UIID_TrialTower> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override;
    void Refresh() override;

private:
    void ChooseNextFloor();
    void RefreshChapter();
    void TrialUpdateCallBack(View item, int floor);
    void RefreshChapterDetail();
    void RefreshSweepUI();
    void EventSecondTicking();
    void ShowGathered();
    void RefreshGiftDetail();
    void TrialGiftCallBack(View row, const DataTrialGift& gift);
    Routine ShowBattleFinger(float seconds);
    void RefreshFinger() { Ui("finger").Hide(); }

    void OnChallengeClick();
    void OnSweepGetClick();
    void OnSweepSpeed();
    void OnGiftClick();

    int _selectChapter = 0; // a floor
    int showCount = 0; // floors in the list
};
