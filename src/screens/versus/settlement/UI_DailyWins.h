#pragma once

#include "features/versus/DailyGifts.h"
#include "ui/kit/Screen.h"

/// The day's ranked wins and their gifts. After a battle the first gift that is due opens itself.
class UI_DailyWins final : public Screen<UIID_DailyWins> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    void OnAwardClick(const DailyGift& gift);
    Routine CheckOpenAnimator();

    bool _bInBattle = false;
};
