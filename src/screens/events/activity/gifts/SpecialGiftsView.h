#pragma once

#include "features/events/activity/EventGifts.h"
#include "tables/events/EEventType.h"
#include "ui/bases/SubView.h"

#include <optional>

/// A chain of packs, of which the first that is still for sale is on show.
class SpecialGiftsView final : public SubView {
public:
    using SubView::SubView;

    int SubViewType() const override { return EEventType::SpecialGifts; }
    void Init() override;
    void OnPanelOpen() override;
    void OnPanelClose() override { ClosePreview(); }
    bool HasRedPoint() override { return EventGifts::AnyFreeInChain(); }

private:
    /// The pack on show: the last one when all are sold out.
    static std::optional<SuperPurchaseData> Fillter(const std::vector<SuperPurchaseData>& packs);
    void ShowPrice();
    void ShowPrize(int itemId);
    void ShowItems(const DataEvent15_GiftSuper& pack);
    void onClickPreview();
    void ClosePreview() { Ui("FR_Preview").Hide(); }
    void onClickBuy(const DataEvent15_GiftSuper& pack);
    static void onClickJump();
};
