/*
 * Declares the base page for packs paid with money and the concrete page built on it. The base
 * owns the list, the detail box and the purchase, while a subclass draws a row and passes its
 * click to OnClickOpenBuyDetail.
 */
#pragma once

#include "features/events/activity/EventGifts.h"
#include "tables/events/EEventType.h"
#include "ui/bases/SubView.h"

/// Packs for money, and free ones. A paid one shows what it holds before it is bought.
class BaseBuyPurchaseView : public SubView {
public:
    using SubView::SubView;

    void OnPanelOpen() override;
    void OnPanelClose() override { CloseBuyItemView(); }
    bool HasRedPoint() override { return EventGifts::AnyFree(SubViewType()); }

protected:
    virtual void UpdateItemInfo(View row, const PurchaseData& pack) = 0;
    void OnClickOpenBuyDetail(const PurchaseData& pack);

private:
    void RefreshView();
    void OpenBuyItemView(const PurchaseData& pack);
    void CloseBuyItemView() { Ui("FR_BuyDetail").Hide(); }
    // Takes an id because the pack's data is fetched anew at the click.
    void onClickBuy(uint32_t id);
    void GotoBuyItem(const PurchaseData& pack);
};

class GratitudeMajorCreditView final : public BaseBuyPurchaseView {
public:
    using BaseBuyPurchaseView::BaseBuyPurchaseView;
    int SubViewType() const override { return EEventType::GratitudeMajorCredit; }

private:
    void UpdateItemInfo(View row, const PurchaseData& pack) override;
    static std::string GetResidueDesStr(const PurchaseData& pack);
};
