#pragma once

#include "ui/kit/Screen.h"

/// The prayer chest: the player wishes for a hero and prays, and the prizes that he wins light up.
class UI_DreamChest final : public Screen<UIID_DreamChest> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void Refresh() override;

    void RefreshProgressbar();
    void OnClickChange();
    void RefershChangeHero();
    void ShowRates();
    void OnClickBuy(int count);
    Routine PlayAnimation(std::vector<int> group);
    View FindParent(int groupId) const;

    RoutineHandle _highlight;
};
