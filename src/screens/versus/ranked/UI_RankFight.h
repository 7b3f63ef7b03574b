#pragma once

#include "ui/kit/Screen.h"

/// Where a ranked match begins: the player's grade, the day's gifts and the best players.
class UI_RankFight final : public Screen<UIID_RankFight> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override { Refresh(); }
    void Refresh() override;

private:
    void Leave();
    void ShowMyRankInfo();
    void ShowOneKey();
    void Ticking();
    void CheckMergedServer();
    void StartMatch();
    void ClickOneKey();
    void ConfirmOneKey();
};
