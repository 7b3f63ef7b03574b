#pragma once

#include "tables/events/EEventType.h"
#include "ui/kit/Page.h"

class DataMainActivity;

/// A page of the rebates' screen, which draws it again whenever the server has told of a change.
class RebatePage : public Page {
public:
    int activityId = 0;

protected:
    void ShowRestOf(int eventType);
    /// An event's daily gift, in the page's <RebateBox>.
    void ShowFreeBox(int eventType);
    void ShowBox(bool ready, Callback<> request);
};

namespace Rebates {

bool Runs(int eventType);
/// It wasn't opened within the last day.
bool IsFreeBoxReady(int eventType);
/// The event hub's page of things to pay for.
void GoShopping(int section = -1);

}

/// Rewards for reaching amounts: of diamonds spent, of money paid today or during the event, of days with a payment.
class ThresholdPage : public RebatePage {
public:
    struct Step {
        int id = 0, need = 0;
        std::vector<std::vector<int>> award;
        bool reached = false, taken = false;

        bool IsClaimable() const { return reached && !taken; }
    };

protected:
    /// What can be claimed comes first, what is taken last.
    static std::vector<Step> Sorted(std::vector<Step> steps);
    void ShowSteps(const std::vector<Step>& steps, int value, std::string (*caption)(int need), void (*claim)(int id));
};

struct DiamondRebatePage final : ThresholdPage {
    static bool CanGetXiaoFeiFanLiAward();
    void Refresh() override;
};

struct DailyRechargePage final : ThresholdPage {
    static bool CanMeiRiChongZhiGetAward();
    void Refresh() override;
};

struct EveryDayRebatePage final : ThresholdPage {
    static bool IsOffered();
    static bool CanTianTianFanLiGetAward();
    void Refresh() override;
};

struct AnimalSpecialPage final : ThresholdPage {
    /// Empty while none runs.
    static std::string GetEvent09ActiveID();
    static bool Event09Notice();
    void OnShow() override;
    void Refresh() override;
};

struct DailyFirstPage final : RebatePage {
    static bool CanMeiRiShouChongGetAward();
    void Refresh() override;
    void ShowChest(View chest, int days);
};

struct OncePurchasePage final : RebatePage {
    static bool CanOncePurchaseGetAward();
    void Refresh() override;
    void OnClickWeaponView();

    int curWeaponType = 0;
};

/// Gift bags, free or paid, each with a limit.
class GiftShelfPage : public RebatePage {
public:
    struct Gift {
        int id = 0;
        std::vector<std::vector<int>> awards;
        int product = 0, limit = 0, level = 0;
        bool daily = false, featured = false;
        float originPrice = 0, disCount = 0;
        int nameId = 0, item = 0, heroNameId = 0;
        std::vector<int> titles; // of the page, while this gift comes first
    };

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
    static bool CanOpenServerGetAward();
    void Refresh() override;
    int BoughtCount(int id) const override;
    void RequestFree(int id) override;
};

struct LimitShopPage final : GiftShelfPage {
    /// The activities whose shops the player may see, in the order of their tabs.
    static std::vector<int> Offered();
    static std::string Caption(int activity);
    static bool CanLimitShopGetAwardSub(int activity);
    void OnShow() override;
    void Refresh() override;
    int BoughtCount(int id) const override;
    void RequestFree(int id) override;
};

/// Two funds, on sale in an activity's first days, that pay out a reward on each of its days.
struct FateFundPage final : RebatePage {
    static bool CanFateGetAwardSub(int activity);
    void OnShow() override { _scrolled = false; }
    void OnHide() override { Ui("FR_Buytip").Hide(); }
    void Refresh() override;
    void ShowDays();
    void OnFateItemGetClick(int id);
    void ShowFateRechargeDetail(int fund);

    bool _scrolled = false;
};
