#pragma once

#include "ui/kit/Screen.h"

class ScrollView;

/// The hall behind the battle button: a street of islands, one for each kind of battle. Those that the player hasn't
/// reached are grey and say when they open. Arrows at the edges point to what waits outside the view.
class UI_NewMode final : public Screen<UIID_NewMode> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;
    void OnHide() override { StopAllRoutines(); }
    void OnFrame() override;

    static void StartRelaxMatch();
    static void EnterWorldBoss();

private:
    void BindBuildings();
    void ScrollTo(float amount); // 0 is the left end, 1 the right
    void HideWhatIsOutOfView();
    void RefreshArrows();
    void ClickArrow(View arrow);
    Routine RefreshArrowsSoon();

    // UI_NewMode.Buildings.cpp
    void RefreshBuildings();
    void RefreshQuickEntries();
    static void Enter(int unlockType, EUIResID screen);
    static void EnterArena();

    Ref<ScrollView> _street;
    View _builds;
};
