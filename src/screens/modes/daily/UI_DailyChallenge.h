#pragma once

#include "ui/kit/Screen.h"

class DataStageDailyChallenge;

/// A tab for each type of daily challenge, a row for each of its stages, and on it the one thing to do with it now.
class UI_DailyChallenge final : public Screen<UIID_DailyChallenge> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    /// False, and he is told why, for a type that isn't open yet.
    static bool SelectIndexChanging(int type);
    void SelectIndexChanged(int type);
    void RefreshTypeUI();
    /// The last row on which something can be done.
    int RefreshListUI();
    /// True when the button that it shows does something.
    bool ShowAction(View buttons, const DataStageDailyChallenge& stage);
    void OnOneKeySweepClick();
    void Sweep(int how, int stageId);

    int _type = 0;
};
