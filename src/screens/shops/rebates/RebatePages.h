#pragma once

#include "features/events/rebates/Rebates.h"
#include "tables/events/EEventType.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Page.h"

/// A page of the rebates' screen, which draws it again whenever the server has told of a change.
class RebatePage : public Page {
public:
    int activityId = 0;

protected:
    void ShowRestOf(int eventType, Kit::TimeFormat format);
    /// An event's daily gift, in the page's <RebateBox>.
    void ShowFreeBox(int eventType);
    void ShowBox(bool ready, Callback<> request);
};

namespace Rebates {

/// The event hub's page of things to pay for.
void GoShopping(int section = -1);

}

class ThresholdPage : public RebatePage {
public:
    using Step = Rebates::Step;

protected:
    /// What can be claimed comes first, what is taken last.
    static std::vector<Step> Sorted(std::vector<Step> steps);
    void ShowSteps(const std::vector<Step>& steps, int value, std::string (*caption)(int need), void (*claim)(int id),
        bool countsOn = false);
};

struct DiamondRebatePage final : ThresholdPage {
    void Refresh() override;
};

struct DailyRechargePage final : ThresholdPage {
    void Refresh() override;
};

struct EveryDayRebatePage final : ThresholdPage {
    void Refresh() override;
};

struct AnimalSpecialPage final : ThresholdPage {
    void Refresh() override;

    int lastSpan = 0; // seconds that the event had left; they only grow when another begins
};

struct DailyFirstPage final : RebatePage {
    void Refresh() override;
    void ShowChest(View chest, int days);
};

struct OncePurchasePage final : RebatePage {
    void Refresh() override;
    void OnClickWeaponView();

    int curWeaponType = 0;
};

/// Gift bags, free or paid, each with a limit.
class GiftShelfPage : public RebatePage {
public:
    using Gift = Rebates::Gift;

protected:
    /// Those that are sold out come last.
    void ShowGifts(std::vector<Gift> gifts);

private:
    virtual int BoughtCount(int id) const = 0;
    virtual void RequestFree(int id) = 0;
    void OnHide() override { Ui("FR_BuyDetail").Hide(); }
    int Left(const Gift& gift) const { return gift.limit - BoughtCount(gift.id); }
    void ShowGift(View card, const Gift& gift);
    void OnLimitShopFreeClick(const Gift& gift);
    void OnLimitShopRechargeClick(const Gift& gift);
    void ShowLimitRechargeDetail(const Gift& gift);
};

struct OpenServerPage final : GiftShelfPage {
    static std::string Caption();
    void Refresh() override;
    int BoughtCount(int id) const override;
    void RequestFree(int id) override;
};

struct LimitShopPage final : GiftShelfPage {
    static std::string Caption(int activity);
    void OnShow() override;
    void Refresh() override;
    int BoughtCount(int id) const override;
    void RequestFree(int id) override;
};

/// Two funds, on sale in an activity's first days, that pay out a reward on each of its days.
struct FateFundPage final : RebatePage {
    void OnShow() override { _scrolled = false; }
    void OnHide() override { Ui("FR_Buytip").Hide(); }
    void Refresh() override;
    void ShowDays();
    void OnFateItemGetClick(int id);
    void ShowFateRechargeDetail(int fund);

    bool _scrolled = false;
};
