/*
 * Sells an activity's daily goods, one ordinary and one for VIPs, and lets the player look back at
 * earlier days. Drawing a day settles which day is displayed, fills the two frames, then the
 * remaining counts, then the list of days, whose buttons lead back into the same drawing method.
 * Between full redraws the tick updates just the time and the counts. A purchase is sent to the
 * server, and the sync event then redraws the day on display.
 */
#include "screens/events/deals/DailyDiscountTab.h"

#include "core/events/Shops.h"
#include "core/player/PlayerVip.h"
#include "features/events/deals/DailyDiscount.h"
#include "net/requests/ServiceRequests.h"
#include "screens/events/UI_Event.h"
#include "settings/GameDefines.h"
#include "tables/events/Calendar.h"
#include "tables/shops/DailyRechargeTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

// Indexed by the good's place in what GetByDay returns: 0 is the ordinary good, 1 the VIP one. The
// two orders must agree.
constexpr std::string_view kDiscountFrames[] = { "FR_Goods", "FR_VipGoods" };
constexpr int kFromVip = 3307050;
constexpr int kDiscountFigure = 3301004; // Chinese counts the price in tenths, English what it falls by

void OfferNextVipLevel()
{
    constexpr int kNextLevel = 530332, kNo = 530333, kYes = 530334;
    // While APPLE_AUDIT is set, a click by a player of too low a level has no effect.
    if (!GameDefines::APPLE_AUDIT) {
        Kit::Ask(
            Kit::Words(kNextLevel, PlayerVip::Instance().VIPLevelNew + 1), [] { OpenScreen(UIID_VipNew); },
            Kit::Words(kYes), Kit::Words(kNo));
    }
}

}

void DailyDiscountTab::OnShow()
{
    Listen(EID_SyncDailyDiscount, EventCallBack::Of<&DailyDiscountTab::OnDailyDiscountEventCallback>(this));
}

void DailyDiscountTab::RefreshMeiRiZheKou(int day)
{
    DailyDiscount::Instance().DailyDiscountOpened = true;
    _today = DailyDiscount::CurrentDay();
    // Later days are clamped to the current one: on day 3, asking for day 5 shows day 3, and 0
    // shows day 3 as well.
    DisplayDay = day == 0 ? _today : std::min(day, _today);
    const auto goods = TableDailyDiscount::Instance().GetByDay(DisplayDay);
    for (size_t i = 0; i < goods.size(); ++i) {
        // ShowGood reads item[0] and item[1], so a row with fewer than two numbers is hidden
        // before it gets there.
        if (const View frame = Ui(kDiscountFrames[i]).Show(goods[i] && goods[i]->item.size() >= 2); frame.Shown()) {
            ShowGood(frame, *goods[i]);
        }
    }
    if (const auto& vipGood = goods[1]) {
        Ui("SP_Vip").Picture(Format("VIP_Small_{0}", PlayerVip::Instance().VIPLevelNew));
        Ui("SP_Vip/Label").Text(Kit::Words(kFromVip, vipGood->vip_level));
    }
    Ui("LB_None").Show(!goods[0] && !goods[1]);
    RefreshMemberCounts(DisplayDay);
    ShowDayList();
}

void DailyDiscountTab::ShowGood(const View& frame, const DataDailyDiscount& good)
{
    const bool soldOut = DailyDiscount::IsSoldOut(good);
    Kit::ShowItem(frame["FR_ItemPrefab"], good.item[0], good.item[1]);
    frame["LB_OrginalPrice/LB_Num"].Text(Format("[s]{0}[/s]", good.original_price));
    frame["LB_CurrentPrice/LB_Num"].Number(good.price);
    // Both figures are passed and the text picks one: a discount of 3 gives 3 and 70.
    frame["LB_Discount"].Text(Kit::Words(kDiscountFigure, good.discount, 100 - good.discount * 10));
    frame["BT_SellOut"].Show(soldOut);
    // Below the required VIP level the button is grey but still takes clicks, because Buy answers
    // them with the offer of the next level.
    frame["BT_Okay"]
        .Show(!soldOut)
        .Picture(PlayerVip::Instance().VIPLevelNew < good.vip_level ? "ui-btn-grey" : "ui-btn")
        .Click([this, &good] { Buy(good); });
}

void DailyDiscountTab::RefreshMemberCounts(int day) const
{
    const DateTime start = TableMainActivity::Instance().GetCurEventStartTime(EEventType::DailyDiscount);
    // Minutes since the displayed day began, not since the event did: day 1 counts from the start
    // itself, day 3 from two days later.
    const double minutes = (Util::GetCurrentDateTime() - start.AddDays(day - 1)).TotalMinutes();
    Ui("SP_Time/LB_Time").Text(Util::GetTime03Plus03(Calendar::SecondsLeft(EEventType::DailyDiscount)));
    const auto goods = TableDailyDiscount::Instance().GetByDay(day);
    for (size_t i = 0; i < goods.size(); ++i) {
        if (const auto& good = goods[i]) {
            const View frame = Ui(kDiscountFrames[i]);
            const int left = std::max(DailyDiscount::GetPersonCount(*good, minutes) - DailyDiscount::Bought(*good), 0);
            Kit::ShowProgress(frame["FR_Progress"], left, good->limit_count);
            // Multiplying first keeps the fraction, and 100LL makes it 64-bit: 30 left of 200
            // gives 15. A limit of 0 gives 0 instead of dividing by zero.
            frame["LB_Progress"].Text(Format("{0}%", good->limit_count > 0 ? left * 100LL / good->limit_count : 0));
            frame["LB_Limited/LB_Num"].Number(left);
        }
    }
}

void DailyDiscountTab::ShowDayList()
{
    static constexpr int kOpensOnDay = 530059;
    // The highest day number sets the number of buttons, not the number of rows, since a day can
    // have two goods.
    int days = 0;
    for (const DataDailyDiscount& good : TableDailyDiscount::Instance().Values()) {
        days = std::max(days, good.day);
    }
    Kit::FillRows(Ui("FR_DayList"), days, [this](View button, int index) {
        const int day = index + 1;
        const std::string name = Kit::Words("第{0}天", day);
        button["LB_Day"].Text(name);
        button["SP_ButtonSelected"].Show(day == DisplayDay).Text(name);
        button["SP_ButtonLocked"].Show(day > _today).Text(name);
        button.Click([this, day] { day > _today ? Kit::Say(Kit::Words(kOpensOnDay, day)) : RefreshMeiRiZheKou(day); });
    });
}

void DailyDiscountTab::Buy(const DataDailyDiscount& good)
{
    // The level is tested before stock and price, so a player below it gets the VIP offer even
    // when the good is sold out or too dear.
    if (PlayerVip::Instance().VIPLevelNew < good.vip_level) {
        OfferNextVipLevel();
    } else if (!DailyDiscount::IsSoldOut(good) && Kit::CanPay({ Kit::kDiamonds, good.price })) {
        Send([&good] { NetManager::PurchaseDailyDiscount(good.day, good.vip_level > 0 ? 1 : 0); });
    }
}
