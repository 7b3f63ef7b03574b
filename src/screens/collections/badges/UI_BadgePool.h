#pragma once

#include "ui/kit/ClickBlock.h"
#include "ui/kit/Screen.h"

/// The wheel on which badges are drawn, one or ten at a time.
class UI_BadgePool final : public Screen<UIID_BadgePool> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnHide() override { OnAnimatorFinish(); }
    void Refresh() override;

private:
    void RefreshMainView();
    void RefreshTexts();
    void PlayStartAnim();
    void RandomBadge(int count);
    void SyncRandomResult(Maybe<EventParam> param);
    Routine TurnCards();
    /// All cards lie open, and the player may go on.
    void OnAnimatorFinish();

    int lastCount = 1;
    std::vector<View> _wrapped; // cards that are still to be turned
    RequestGuard _draw;
    bool IsPlaying = false; // from the request until all cards lie open
    ClickBlock _guideBlock;
};
