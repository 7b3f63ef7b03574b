#pragma once

#include "tables/events/EEventType.h"
#include "ui/bases/SubView.h"

#include <optional>

class DataEvent15_GiftSuper;

struct SuperPurchaseData {
    /// Sold out.
    bool IsMax() const;

    const DataEvent15_GiftSuper* config = nullptr;
    int count = 0; // bought so far
};

/// A chain of packs, of which the first that is still for sale is on show.
class SpecialGiftsView final : public SubView {
public:
    using SubView::SubView;
    /// A free pack is waiting.
    static bool HasRed();

    int SubViewType() const override { return EEventType::SpecialGifts; }
    void Init() override;
    void OnPanelOpen() override;
    void OnPanelClose() override { ClosePreview(); }
    bool HasRedPoint() override { return HasRed(); }

private:
    static std::vector<SuperPurchaseData> ReadData();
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
