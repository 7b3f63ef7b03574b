#pragma once

#include "screens/events/hub/EventTab.h"

class DataSaleGiftBag;

/// Bags of the day, the week and the month, diamonds and vouchers. Every shortage of diamonds leads here.
class GiftBagsTab final : public EventTab {
public:
    enum Kind { kDay = 1, kWeek, kMonth, kDiamonds, kVouchers };

    /// When bags of a kind are back: at 05:00 of the next day, Monday or first of a month.
    static DateTime NextRenewal(Kind kind, DateTime now);

    void Refresh() override { RefreshSaleGiftBag(); }
    void OnFrame() override;

private:
    void Initialize() override;
    void OnShow() override;
    void OnHide() override { Ui("FR_BuyDetail").Hide(); }

    Kind SelectedKind() const;
    void RefreshSaleGiftBag();
    void ShowSaleTypeUI(Kind kind);
    void ShowSaleListUI(Kind kind);
    void ShowSaleNextTime(Kind kind);
    void ShowBags(Kind kind);
    void ShowBag(View cell, const DataSaleGiftBag& bag);
    void ShowDiamonds();
    void ShowVouchers();
    void OnSaleBuyClick(int id);
    void ShowSaleDetailUI(const DataSaleGiftBag& bag);

    View _bags, _moreArrow;
    int _listedKind = 0, _listedBags = 0;
};
