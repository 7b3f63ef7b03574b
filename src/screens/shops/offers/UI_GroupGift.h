#pragma once

#include "ui/kit/Screen.h"

class DataGroupGift;

/// Offers of which the buyer picks one of five items: first he pages and pays, then he chooses.
class UI_GroupGift final : public Screen<UIID_GroupGift> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    void OnChange();
    void OnClickLast();
    void OnClickNext();
    void ShowOffer(const DataGroupGift& row, int64_t end);
    void ShowChoice(const DataGroupGift& row);

    int curIndex = 0; // among the offers
    int lastSelectIndex = 0; // among the items
};

class UI_Gift final : public Screen<UIID_Gift> { };
