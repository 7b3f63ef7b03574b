#pragma once

#include "screens/tips/TipFrame.h"

struct PopGiftInfo;

/// The frame in which the gifts that are on offer for a short time pop up. When the one that shows is bought or over,
/// it goes on to the next, or closes.
class UI_EventPurchasePopup final : public TipFrame {
public:
    static constexpr std::string_view kName = "UI_EventPurchasePopup";

    void OnPanelOpen(int keyID);
    void Close() { Hide(); }

    void OnEnable() override;
    void OnDisable() override;

private:
    using Gifts = std::vector<Ptr<PopGiftInfo>>;

    void RefreshPopPurchase() { Refresh(_shownKey); }
    void PlayParticle();
    void Refresh(int keyID);
    void ShowGift(const PopGiftInfo& gift);
    void ShowOfferButtons(const Gifts& front, const PopGiftInfo& shown);
    void ShowPriceSwitch(Gifts front, const PopGiftInfo& shown);

    int _shownKey = 0;
};
