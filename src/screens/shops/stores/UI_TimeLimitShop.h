#pragma once

#include "ui/kit/Screen.h"

class DataTimeLimit;

/// A few packages, each on offer for some days of a cycle.
class UI_TimeLimitShop final : public Screen<UIID_TimeLimitShop> {
public:
    void OnFrame() override;

private:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void ShowPackage(View card, const DataTimeLimit& package);

    float _openPanelAnimationTimer = 0; // seconds left of the glide from the list's end to its start
};
