#pragma once

#include "ui/kit/Screen.h"

struct RankStarInfo;

/// The ladder of rewards for the best grade that the player has ever reached.
class UI_RankReward final : public Screen<UIID_RankReward> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void OnLateFrame() override;

private:
    void ShowReward(View step, const RankStarInfo& reward, bool isNext);
    void ShowGift(View step, const RankStarInfo& reward);
    void OnAwardClick(int id);
    void ResetMyPos();
    Routine SetCurrentPostion();

    int _focus = 0; // the first step to take or to reach
    View _tMyRank, _leftBack, _rightBack;
};
