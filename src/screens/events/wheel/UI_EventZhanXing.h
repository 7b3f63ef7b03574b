#pragma once

#include "base/DateTime.h"
#include "screens/events/wheel/WheelSpin.h"
#include "ui/kit/Screen.h"

/// The wheel of the stars. On the weekend mission coins earn tickets; on Monday each ticket turns the wheel, and what
/// was won leaves it.
class UI_EventZhanXing final : public Screen<UIID_EventZhanXing> {
public:
    static bool IsOpened();

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;
    void OnFrame() override;

private:
    void OnActionCallback();
    void RechargeTickets();
    void Take();
    void StartSpin(int rewardId);
    void Turn();
    void OnLoopingEnd();
    void TakeOffPrize();
    void DisplayRewards();

    void RefreshDays();
    void RefreshCoinsProgress();
    void RefreshTakeBtn();
    void RefreshRewardsPool();

    View RewardPanel; // what turns
    WheelSpin _spin;
    int RewardID = 0; // the row that was won, until it has left the wheel
    Dict<int, float> tAngles; // at which the pointer stands on each row
    DateTime lastTime; // the game's day
};
