#pragma once

#include "tables/events/EEventType.h"
#include "ui/bases/SubView.h"

class DataEvent15_GiftPurchase;

struct PurchaseData {
    /// 1 to 4: a day's, a week's, a month's, for good. Below 1 there is no limit.
    int LimitKind() const;
    int Limit() const;
    /// Sold out.
    bool IsMax() const { return LimitKind() >= 1 && count >= Limit(); }
    bool IsFree() const;

    const DataEvent15_GiftPurchase* config = nullptr;
    int count = 0; // bought so far
};

/// Packs for money, and free ones. A paid one shows what it holds before it is bought.
class BaseBuyPurchaseView : public SubView {
public:
    using SubView::SubView;
    static std::vector<PurchaseData> ReadData(int type);

    void OnPanelOpen() override;
    void OnPanelClose() override { CloseBuyItemView(); }
    bool HasRedPoint() override { return AnyFree(SubViewType()); }

protected:
    static bool AnyFree(int type);
    virtual void UpdateItemInfo(View row, const PurchaseData& pack) = 0;
    void OnClickOpenBuyDetail(const PurchaseData& pack);

private:
    void RefreshView();
    void OpenBuyItemView(const PurchaseData& pack);
    void CloseBuyItemView() { Ui("FR_BuyDetail").Hide(); }
    void onClickBuy(uint32_t id);
    void GotoBuyItem(const PurchaseData& pack);
};

class GratitudeMajorCreditView final : public BaseBuyPurchaseView {
public:
    using BaseBuyPurchaseView::BaseBuyPurchaseView;
    static bool HasRed() { return AnyFree(EEventType::GratitudeMajorCredit); }
    int SubViewType() const override { return EEventType::GratitudeMajorCredit; }

private:
    void UpdateItemInfo(View row, const PurchaseData& pack) override;
    static std::string GetResidueDesStr(const PurchaseData& pack);
};
