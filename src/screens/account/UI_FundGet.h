#pragma once

#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "ui/framework/RewardPopUps.h"
#include "ui/framework/UI_BasicObj.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/View.h"

#include <deque>

/// The rewards of a fund: up to five, and below them what comes on top.
class UI_FundGet final : public UI_BasicObj, public FundPopUp {
public:
    static Maybe<UI_FundGet> Instance();

    void ShowReward(int type, const Rewards& getList, const Rewards& extraList) override;
    void Discard() override { GetNode().SetActive(false); }

    void OnCreate() override;
    void OnFrame() override;

private:
    View Ui(std::string_view name) const { return View(GetNode())[name]; }
    bool FillCell(View cell, const PlayerStages::RewardData& reward);
    void ShowMain(const Rewards& rewards);
    void ShowExtra(const Rewards& rewards);
    void ClickedOkay();
    Routine Wait2Close();

    std::deque<Ref<Node>> obj; // cells that are still to pop up
    float timer = 0;
    RoutineHandle _closing;
    ClickBlock _shield; // a second tap neither closes it unread nor reaches what lies beneath it while it shrinks
};
