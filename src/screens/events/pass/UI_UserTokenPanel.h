#pragma once

#include "ui/kit/Screen.h"

/// The season's pass: rewards, missions and a shop.
class UI_UserTokenPanel final : public Screen<UIID_UserToken> {
public:
    enum class BaseUITypes { Reward, Purchase, Mission };

    void Display(BaseUITypes page);
    void DisplayPurchaseView();
    void DisplayLevelPurchase();
    /// A box that praises the paid pass and leads to it.
    View Advertise(std::string_view box);
    /// All different rewards of the season.
    void DisplayGifts();

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void Refresh() override;
};

/// One cell without an amount for each item.
void ShowPassItems(View list, std::vector<int> items);
