/*
 * Holds four small screens around VIP levels, cards and a single purchase, and registers them by
 * name. They share no state and sit in an unnamed namespace, so AddSmallVipScreens is the way the
 * rest of the program gets at them. Each draws its views from the tables and the player's records.
 */
#include "families/SmallVipScreens.h"
#include "core/player/PlayerVip.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/shops/VipTables.h"
#include "ui/kit/Kit.h"
#include "util/text/ServerText.h"

namespace {

/// The older ladder of VIP levels: one level beside the next.
class UI_Vip final : public Screen<UIID_Vip> {
public:
    void Initialize() override
    {
        Ui("BT_Last").Click([this] { Turn(-1); });
        Ui("BT_Next").Click([this] { Turn(1); });
    }

    void Refresh() override
    {
        // Levels count from 0, so 11 rows make 10 the highest.
        const int highest = static_cast<int>(TableVIP::Instance().Count()) - 1;
        // Turn adds to curLevel without a check and relies on this clamp. The lower bound is
        // applied last, so the level stays at least 1 even with a very short table.
        curLevel = std::max(std::min(curLevel, highest), 1);
        Ui("BT_Last").Show(curLevel > 1);
        Ui("BT_Next").Show(curLevel < highest);
        RefreshInfoUI(Ui("FR_Now"), curLevel);
        // Past the highest level there is no row, and RefreshInfoUI then hides the page.
        RefreshInfoUI(Ui("FR_Next"), curLevel + 1);
    }

private:
    void Turn(int pages)
    {
        QoDataAnalyticsManager::Instance().OnEvent("Purchase_VIP_Switch");
        curLevel += pages;
        Refresh();
    }

    static void RefreshInfoUI(const View& page, int level)
    {
        constexpr int kLevelName = 530328;
        const auto row = TableVIP::Instance().GetVIPData(level);
        // The row is read only inside this branch, where it is known to exist.
        if (page.Show(static_cast<bool>(row)).Shown()) {
            page["SP_Badge"].Picture(row->icon);
            page["LB_Level"].Text(Kit::Words(kLevelName, level));
            page["VIP_Ability"].Text(Kit::Words(row->des1_id));
            Kit::ShowItems(page["VIP_Daily"], ServerText::Entries(row->dailyReward, 2));
            Kit::ShowItems(page["VIP_Once"], ServerText::Entries(row->spReward, 2));
        }
    }

    int curLevel = 1;
};

/// It has no goods.
class UI_VIPShop final : public Screen<UIID_VIPShop> {
public:
    void Initialize() override
    {
        Ui("SP_BlackMask").Click([this] { Close(); });
    }
};

/// How long the two cards still run.
class UI_Card final : public Screen<UIID_Card> {
public:
    void Initialize() override
    {
        Tabs::On(Ui("FR_Cards")).Add(Ui("BT_Tab1"), [this] { OnClickTab(false); });
        Tabs::On(Ui("FR_Cards")).Add(Ui("BT_Tab2"), [this] { OnClickTab(true); });
    }

private:
    void OnClickTab(bool battleCard)
    {
        constexpr int kNone = 10155, kWithBoth = 10156, kDaysLeft = 10157;
        const auto [chestDays, battleDays] = PlayerVip::Instance().VipRest;
        const int days = battleCard ? battleDays : chestDays;
        Ui("FR_Bg1").Show(!battleCard);
        Ui("FR_Bg2").Show(battleCard);
        // An ended card is tested first. With 5 chest days and 3 battle days the first tab reads
        // kWithBoth with 5 and the second kDaysLeft with 3; with no chest days the first reads
        // kNone.
        Ui("LB_State")
            .Text(Kit::Words(days < 1                ? kNone
                    : !battleCard && battleDays >= 1 ? kWithBoth
                                                     : kDaysLeft,
                days));
    }
};

class UI_1RMB final : public Screen<UIID_OneYuanPay> {
public:
    void Refresh() override
    {
        constexpr int kProduct = 30001;
        Ui("BT_Buy").Text(PurchaseManager::PriceText(kProduct)).Click([this] {
            PurchaseManager::Instance().Purchase(kProduct);
            // The screen closes straight after the call and takes no result from the purchase.
            Close();
        });
    }
};

}

void AddSmallVipScreens(ComponentTable& all)
{
    all.Add<UI_Vip>("UI_Vip");
    all.Add<UI_VIPShop>("UI_VIPShop");
    all.Add<UI_Card>("UI_Card");
    all.Add<UI_1RMB>("UI_1RMB");
}
