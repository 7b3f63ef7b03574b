#pragma once

#include "ui/framework/UIBasicPanel.h"

/// The hall behind the battle button: a street of islands, one for each kind of battle. Those that the player hasn't
/// reached are grey and say when they open.
class UI_NewMode final : public UIBasicPanel {
public:
    EUIResID ResID() const override { return UIID_NewMode; }
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;

private:
    void ShowBuildings();
    void ShowStageReached();
    static void StartRelaxMatch();
};
