#pragma once

#include "engine/object/Routine.h"
#include "ui/kit/Screen.h"

#include <deque>

/// A light runs round a ring of prizes and stops at those that the server has drawn. It is paid with medals.
class UI_LuckyChest final : public Screen<UIID_LuckyChest> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnFrame() override { UpdateLuckChest(); }
    void Refresh() override;

private:
    enum class State { Idle, Running, Approaching };

    void OnClickStart(int count);
    void OnClickClose();
    void OnClickRefresh();
    void OpenBuy();
    void BuyMedals(int offer);

    void EventLuckChestCallBack(Maybe<EventParam> param);
    void StartLuckChestAnimation();
    void UpdateLuckChest();
    void MoveLight(int cell);
    void ReachAward();
    Routine PlayGetAnimation(View light);
    Routine OnLuckChestFinished();
    /// Shows the rewards of the roll, if there is one, however far its light has come.
    void EndRoll();

    std::vector<View> _lights; // of the cells
    State luckChest_state = State::Idle;
    int luckChest_curIndex = 0; // the cell that is lit
    int luckChest_changeIndex = 0; // at which the light stops running free
    int luckChest_conter = 0; // steps of this roll
    float luckChest_timer = 0; // seconds since the last step; below 0 in a pause
    float luckChest_speed = 0; // seconds a step
    std::deque<int> luckChest_awardList; // the cells still to reach
    Dict<int, int> luckChest_dic; // the rewards still to show
    RoutineHandle _ending;
};
