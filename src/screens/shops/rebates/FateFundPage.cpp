/*
 * Draws the two funds of one activity: their sale and claim periods, buy buttons, advertised prize
 * and a column of rewards for each day. Refresh fills the fixed parts and ends with ShowDays,
 * which fills the columns and sends claims through OnFateItemGetClick. Both the buy buttons and
 * the prize picture lead to ShowFateRechargeDetail, where the purchase itself starts. Each of
 * these methods builds its own FateFunds from activityId, so that must be set to an activity in
 * the calendar first.
 */
#include "features/events/rebates/FateFunds.h"
#include "net/requests/GiftRequests.h"
#include "platform/PurchaseManager.h"
#include "screens/shops/rebates/RebatePages.h"
#include "settings/EventSettings.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EventGroups.h"
#include "tables/events/FundTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"

namespace {

// The fund's number is added to both bases, so the products and the names must stay in the same
// order as kCommon and kSuper.
constexpr int kFirstFateProduct = 550001, kFirstFateName = 3306703;

}

void FateFundPage::Refresh()
{
    constexpr int kSaleDays = 3306701, kClaimDays = 3306702;
    const FateFunds funds = FateFunds::Of(activityId);
    const DateTime end = funds.start.AddDays(TableMainActivity::Instance().GetData(activityId)->continueDays);
    // Both lines share the start date and differ only in the text and the last date, which fill
    // the four places as month, day, month, day.
    const auto period = [&](int text, DateTime last) {
        return Kit::Words(text, funds.start.Month(), funds.start.Day(), last.Month(), last.Day());
    };
    Ui("LB_Title_2").Text(period(kSaleDays, funds.SaleEnd()));
    Ui("FR_Time").Text(period(kClaimDays, end));
    ShowBox(funds.IsBoxReady(), [] { NetManager::RequestGetFreeBox(EEventType::FateFund); });
    for (const int fund : { FateFunds::kCommon, FateFunds::kSuper }) {
        const View box = Ui(fund == FateFunds::kCommon ? "FR_Type_Up" : "FR_Type_Down");
        box["LB_Name"].Text(Kit::Words(kFirstFateName + fund));
        box["LB_Purchased"].Show(funds.IsBought(fund));
        box["SP_TypeLock"].Show(!funds.IsBought(fund));
        box["BT_Buy"]
            .Show(!funds.IsBought(fund))
            .Text(PurchaseManager::PriceText(kFirstFateProduct + fund))
            .Click([this, fund] { ShowFateRechargeDetail(fund); });
    }
    for (const auto* row : TableEvent15_MouthFund::Instance().GetListByGroup(funds.group)) {
        // The emptiness check comes before Award[0] is read below. If several rows are advertised,
        // each overwrites the picture and name, so the last one with a known item stays.
        const bool advertised = row->SpecialAward > 0 && !row->Award.empty();
        if (const auto item = advertised ? TableItem::Instance().GetData(row->Award[0]) : nullptr) {
            const int fund = row->FundType == 1 ? FateFunds::kCommon : FateFunds::kSuper;
            Ui("LB_Prize").Text(Kit::ItemName(row->Award[0]));
            Ui("SP_Picture").Picture(item->icon).Click([this, fund] { ShowFateRechargeDetail(fund); });
        }
    }
    ShowDays();
}

void FateFundPage::ShowDays()
{
    static constexpr int kDayText = 530060;
    const FateFunds funds = FateFunds::Of(activityId);
    Kit::FillRows(Ui("FR_Center"), funds.DayCount(), [this, funds](View column, int day) {
        for (const int fund : { FateFunds::kCommon, FateFunds::kSuper }) {
            const auto row = funds.Row(fund, day);
            // Award[0] is the item and Award[1] the amount, so a day without a row or with a
            // shorter award hides its cell. The check below then skips it before row is
            // dereferenced.
            const View cell
                = column[fund == FateFunds::kCommon ? "FR_Common" : "FR_Super"].Show(row && row->Award.size() >= 2);
            if (!cell.Shown()) {
                continue;
            }
            const Kit::Claim state = funds.ClaimOf(fund, day);
            Kit::ShowItem(cell["FR_Item_0"], row->Award[0], row->Award[1]);
            // Days count from 0 here and from 1 on screen: day 0 reads as day 1.
            cell["LB_Day"].Show(state == Kit::Claim::NotYet).Text(Kit::Words(kDayText, day + 1));
            cell["LB_Geted"].Show(state == Kit::Claim::Taken);
            cell["SP_TypeBgGeted"].Show(state == Kit::Claim::Taken);
            cell["BT_Get"].Show(state == Kit::Claim::Ready).Click([this, id = static_cast<int>(row->ID)] {
                OnFateItemGetClick(id);
            });
        }
    });
    // OnShow clears the flag, so only the first drawing after opening scrolls and later redraws
    // leave the player's position alone. One earlier column stays in view: a first claimable day
    // of 4 scrolls to 3, and 0 stays at 0.
    if (!std::exchange(_scrolled, true)) {
        Kit::ScrollTo(Ui("FR_Center"), std::max(funds.FirstClaimableDay() - 1, 0));
    }
}

void FateFundPage::OnFateItemGetClick(int id)
{
    Send([&] { NetManager::RequestFateFundGet(activityId, id); });
}

void FateFundPage::ShowFateRechargeDetail(int fund)
{
    constexpr int kBought = 3637;
    const FateFunds funds = FateFunds::Of(activityId);
    const View box = Ui("FR_Buytip");
    Kit::Pop(box);
    box["LB_Title"].Text(Kit::Words(kFirstFateName + fund));
    // The table counts fund types from 1, hence the added one; Refresh makes the same match when
    // it takes FundType 1 as kCommon.
    Kit::ShowItems(box["FR_Contents"], TableEvent15_MouthFund::Instance().GetListByType(funds.group, fund + 1));
    box["BT_Ok"].Text(funds.IsBought(fund) ? Kit::Words(kBought)
            : funds.IsOnSale()             ? PurchaseManager::PriceText(kFirstFateProduct + fund)
                                           : Kit::Words("未购买"));
    // The button also stays visible when the fund is bought or its sale is over, with a caption
    // that says so. The check makes a click do nothing in those cases.
    box["BT_Ok"].Click([box, funds, fund] {
        if (funds.IsOnSale() && !funds.IsBought(fund)) {
            box.Hide();
            PurchaseManager::Instance().Purchase(kFirstFateProduct + fund);
        }
    });
}
