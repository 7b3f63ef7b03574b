#pragma once

#include "ui/kit/Screen.h"

#include <array>
#include <optional>

class ScrollView;
class ShopDetails;

/// The main shop: one strip of sections, and tabs below it that lead to them and follow the scrolling.
class UI_ShopNew final : public Screen<UIID_ShopNew> {
public:
    /// The `tag` of an `OpenUIShopNewParam`.
    enum Tag { kHeroCall = 1, kGoods, kChests, kDiamonds, kBananas };

    ShopDetails& Details() const;
    void OnFrame() override;

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;
    void OnPanelPrevBack() override;
    void Refresh() override;

    void ListenToShop();
    void LayOutStrip();
    void LayOutOthers(float left);
    void ShowButtom();
    void ShowGradeRights();
    void ShowChestLevelUp(int chestID);
    void OpenHeroCallBuy();
    Routine WaitForFinger(float seconds);

    void OnClickTag(int tag);
    void ChangeTag(int tag);
    void UpdateTag(float amount);
    float AmountOf(int tag) const;
    float HiddenWidth() const; // what of the strip lies outside the window
    ScrollView& Strip() const;

    std::array<float, kBananas + 1> _starts {}; // where each tab's section begins in the strip
    float curAmount = 0;
    std::optional<float> targetAmount; // while it glides to a tab
    int lastState = 0;
};
