/*
 * Declares the base page for selling gifts against in-game currencies, and its two concrete pages.
 * The base draws the list and runs the quantity box, while a subclass supplies the activity type
 * and the storage of the red-dot switch, and may replace how a purchase is made. The gift and the
 * count in the box are the state its methods share.
 */
#pragma once

#include "base/DateTime.h"
#include "features/events/activity/EventGifts.h"
#include "tables/events/EEventType.h"
#include "ui/bases/SubView.h"

/// Gifts for a currency of the game, with a box for the quantity and a switch that silences the red dots for a day.
class BaseBuyDiamondView : public SubView {
public:
    using SubView::SubView;

    void Init() override;
    void OnPanelOpen() override;
    void OnPanelClose() override { CloseBuyView(); }
    // The switch is asked first, so a silenced page does not look through its gifts.
    bool HasRedPoint() override { return !Setting() && EventGifts::AnyAffordable(SubViewType()); }

protected:
    /// True while the red dots are off.
    virtual bool Setting() const = 0;
    // An empty DateTime turns the dots back on.
    virtual void SetSetting(DateTime silencedAt) = 0;
    virtual void GotoBuyItem(const GratitudeData& gift, int count);
    bool RequestGift(const GratitudeData& gift, int count);

private:
    void RefreshView();
    void ShowGift(View row, const GratitudeData& gift);
    bool HasRedPointByConfig(const GratitudeData& gift) const;
    void onClickBuy(const GratitudeData& gift);
    void ShowBuyView(const GratitudeData& gift, int count);
    void CloseBuyView() { Ui("FR_Buy").Hide(); }
    // Goes through ShowBuyView, so the typed number, the item count and the price are redrawn
    // together.
    void ChangeCount(int wanted) { ShowBuyView(_gratitudeData, _gratitudeData.Check(wanted)); }
    void onClickRefuse();

    GratitudeData _gratitudeData; // in the box
    int _count = 1;
};

class LimitTimeDiscountView final : public BaseBuyDiamondView {
public:
    using BaseBuyDiamondView::BaseBuyDiamondView;
    int SubViewType() const override { return EEventType::LimitTimeDiscount; }

private:
    bool Setting() const override;
    void SetSetting(DateTime silencedAt) override;
    void GotoBuyItem(const GratitudeData& gift, int count) override;
};

class WelfareExchange final : public BaseBuyDiamondView {
public:
    using BaseBuyDiamondView::BaseBuyDiamondView;
    int SubViewType() const override { return EEventType::WelfareExchange; }

private:
    bool Setting() const override;
    void SetSetting(DateTime silencedAt) override;
};
