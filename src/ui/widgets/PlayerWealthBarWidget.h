#pragma once

#include "engine/object/Node.h"

class PlayerWealthBar;

/// Puts a currency bar where a screen's layout has this component.
class PlayerWealthBarWidget : public Component {
public:
    void SetShowState(int type); // a `ShowTheway`
    void RefreshWealthLabel();
    void ShowOneKeyPressStone(int count);
    Maybe<PlayerWealthBar> Bar() const { return wealth_panel.Get(); }

    void Describe(Settings& settings) override;
    void OnCreate() override;

private:
    int ShowType = 0;
    bool isAtMain = false;
    bool FunctionList = false;
    Ref<PlayerWealthBar> wealth_panel;
};
