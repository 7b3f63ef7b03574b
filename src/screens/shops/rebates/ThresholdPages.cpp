/*
 * Draws the rebate pages whose rewards unlock when an amount or a number of days is reached. Each
 * Refresh gets its steps from Rebates, orders or trims them, and hands them to ShowSteps with the
 * player's value, a caption and a claim request. The rows and their claim buttons are thus the
 * same on all four pages, while the headings, timers and scrolling belong to each page.
 */
#include "core/player/PlayerPurchases.h"
#include "features/events/EventData.h"
#include "net/requests/GiftRequests.h"
#include "net/requests/ServiceRequests.h"
#include "screens/shops/rebates/RebatePages.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kMoneyText = 20452;

// Both texts receive the same four numbers and use three of them. 93784 seconds read as 1天02小时03分,
// while 7384 seconds, less than a day, read as 2小时03分04秒.
std::string AnimalTimeLeft(int seconds)
{
    constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
    return Kit::Words(seconds >= kDay ? "{0}天{1:00}小时{2:00}分" : "{1}小时{2:00}分{3:00}秒", seconds / kDay,
        seconds % kDay / kHour, seconds % kHour / kMinute, seconds % kMinute);
}

}

// Steps in the same state are ordered by need. If need 10 is taken, 20 is not reached and 30 is
// ready, the rows read 30, 20, 10.
Rebates::Steps ThresholdPage::Sorted(Rebates::Steps steps)
{
    std::ranges::stable_sort(
        steps, {}, [](const Step& step) { return std::pair(Kit::ClaimOf(step.reached, step.taken), step.need); });
    return steps;
}

// The caption and the claim are plain function pointers, so callers can pass only lambdas without
// captures. With countsOn the value may pass the need: 50 of 30 shows as 50/30, otherwise as
// 30/30.
void ThresholdPage::ShowSteps(
    const Rebates::Steps& steps, int value, std::string (*caption)(int), void (*claim)(int), bool countsOn)
{
    Kit::Fill(Ui("FR_Rewards"), steps, [=, this](View row, const Step& step) {
        row["LB_TargetPrice"].Text(caption(step.need));
        Kit::ShowProgress(row["FR_Progress"], countsOn ? value : std::min(value, step.need), step.need);
        Kit::ShowItems(row["FR_List"], step.award);
        Kit::ShowClaim(row["Claim"], Kit::ClaimOf(step.reached, step.taken),
            [this, claim, id = step.id] { Send([=] { claim(id); }); });
    });
    // Not every page has this button, hence the optional lookup.
    Ui().Optional("BT_ToShop").Click([] { Rebates::GoShopping(); });
}

void DiamondRebatePage::Refresh()
{
    constexpr size_t kAlwaysShown = 5;
    Rebates::Steps steps = Sorted(Rebates::DiamondSteps());
    // Beyond the first five, a step shows only if the one before it in the sorted list is reached.
    // With eight steps and six of them ready, seven remain: the six and the next goal. Cutting the
    // list also ends the loop.
    for (size_t shown = kAlwaysShown; shown < steps.size(); ++shown) {
        if (!steps[shown - 1].reached) {
            steps.resize(shown);
        }
    }
    ShowRestOf(EEventType::XiaoFeiFanLi,
        [](int seconds) { return Kit::Words("剩余：[FFE120FF]{0}", Util::GetTime03Simple02(seconds)); });
    ShowSteps(
        steps, PlayerPurchases::Instance().rebackDiamondSumUse,
        [](int need) { return Kit::Words("消耗{0}钻石", need); },
        [](int id) { NetManager::RequestGetSpringRMBReback(id); });
    Kit::ScrollTo(Ui("FR_Rewards"));
}

void DailyRechargePage::Refresh()
{
    static constexpr int kAward = 2, kLeft = 10212;
    const int paid = PlayerPurchases::Instance().TotalTodayPurchaseRMB;
    ShowFreeBox(EEventType::MeiRiChongZhi);
    Ui("LB_RechargeNum").Text(Kit::Words("今日充值{0}元", paid));
    // Counts down to the start of the next game day, as the total above covers only today.
    Kit::Countdown(Ui("FR_Time"), Util::GameDay().AddDays(1), {},
        [](int seconds) { return Kit::Words("{0}：", Kit::Words(kLeft)) + Util::GetTime03Simple02(seconds); });
    ShowSteps(
        Sorted(Rebates::DailyRechargeSteps()), paid, [](int need) { return Kit::Words(kMoneyText, need); },
        [](int id) { NetManager::RequestGetPurchaseEventAward(kAward, id, 0); });
    Kit::ScrollTo(Ui("FR_Rewards"));
}

void EveryDayRebatePage::Refresh()
{
    static constexpr int kAward = 3, kDayText = 530060;
    const PlayerPurchases& player = PlayerPurchases::Instance();
    const int days = player.TianTianFanLiProgress;
    ShowFreeBox(EEventType::TianTianFanLi);
    ShowRestOf(EEventType::TianTianFanLi,
        [](int seconds) { return Kit::Words("剩余：[FEE555FF]{0}[-]", Util::GetTime03Simple02(seconds)); });
    if (const auto activity = TableMainActivity::Instance().GetCurData(EEventType::TianTianFanLi)) {
        const int need = activity->eventParam;
        // The paid amount is capped at the need: 50 paid of 30 reads as 30/30.
        Ui("LB_RechargeNum")
            .Text(Kit::Words(kMoneyText, Format("{0}/{1}", std::min(need, player.TotalTodayPurchaseRMB), need)));
    }
    Rebates::Steps steps = Rebates::EveryDaySteps();
    // Rounds down to whole groups of three: 1 day gives 8 / 3 * 3 = 6 steps, and 2 days give 9.
    // The minimum keeps resize from adding blank steps when the table has fewer.
    steps.resize(std::min(steps.size(), static_cast<size_t>((days + 7) / 3 * 3))); // five to seven days ahead
    ShowSteps(
        steps, days, [](int day) { return Kit::Words(kDayText, day); },
        [](int id) { NetManager::RequestGetPurchaseEventAward(kAward, id, 0); });
    // These steps are not sorted by state, so the list scrolls to the first one not yet taken:
    // after two taken steps, to index 2.
    Kit::ScrollTo(Ui("FR_Rewards"), static_cast<int>(std::ranges::find(steps, false, &Step::taken) - steps.begin()));
}

void AnimalSpecialPage::Refresh()
{
    static constexpr int kPaidText = 3050009;
    if (const auto hero = TableEvent09::Instance().GetHeroID(Rebates::GetEvent09ActiveID())) {
        Ui("SP_Picture").Picture(hero->HeroPicture);
        Ui("LB_Title_1").Text(Kit::ItemName(NumberOr<int>(hero->HeroID)));
        Ui("LB_Title_2").Text(Kit::Words(NumberOr<int>(hero->Des)));
    }
    ShowRestOf(EEventType::MaoGouTeDian, AnimalTimeLeft);
    const int left = TableMainActivity::Instance().GetRestTime_Sec(EEventType::MaoGouTeDian);
    // The exchange stores the new span on every drawing. From 0 to 500 it requests the event's
    // data, from 500 to 480 it doesn't, and a jump to 86000 requests again. Without this check,
    // each redraw would send another request.
    if (left > std::exchange(lastSpan, left)) {
        NetManager::RequestEvent09Info();
    }
    ShowBox(Rebates::IsAnimalBoxReady(), [] { NetManager::TakeEvent09DailyAward(); });
    // The last argument lets the week's total count on past a step's need.
    ShowSteps(
        Sorted(Rebates::AnimalSteps()), PlayerPurchases::Instance().Event09TotalWeekPurchaseRMB,
        [](int need) { return Kit::Words(kPaidText, need); }, [](int id) { NetManager::TakeEvent09(id); }, true);
}
