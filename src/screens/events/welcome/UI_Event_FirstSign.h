#pragma once

#include "ui/kit/Screen.h"

class DataCumulativeSignin;

/// A new player's first seven days: one gift for each on which he signs.
class UI_Event_FirstSign final : public Screen<UIID_EventFirstSign> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override { RefreshSignin(); }
    void Refresh() override { RefreshSignin(); }

private:
    void RefreshSignin();
    void ShowFigure(const std::string& name);
    void ShowDay(View slot, const DataCumulativeSignin& row, int index);
    void ShowVideo(int rowId);
    void OnSignClick();
    void OnSignItemClick(int index);
};
