#include "core/player/PlayerData.h"
#include "features/events/EventData.h"
#include "net/NetManager.h"
#include "screens/shops/rebates/RebatePages.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"

namespace {

using RebateStep = ThresholdPage::Step;
using RebateSteps = std::vector<RebateStep>;

constexpr int kMoneyText = 20452;

RebateStep StepOf(uint32_t id, int need, const IntLists& award, int value, const Ints& taken)
{
    return { static_cast<int>(id), need, award, value >= need, std::ranges::count(taken, static_cast<int>(id)) > 0 };
}

template <class Table> RebateSteps StepsOfTable(int value, const Ints& taken)
{
    RebateSteps steps;
    for (const auto& row : Table::Instance().Values()) {
        steps.push_back(StepOf(row.id, row.need, row.award, value, taken));
    }
    return steps;
}

RebateSteps DiamondSteps()
{
    const PlayerData& player = PlayerData::Instance();
    return StepsOfTable<TableRmbDiamondReback>(player.rebackDiamondSumUse, player.rebackDiamondGainList);
}

RebateSteps DailyRechargeSteps()
{
    const PlayerData& player = PlayerData::Instance();
    return StepsOfTable<TableMeiRiChongZhi>(player.TotalTodayPurchaseRMB, player.MeiRiChongZhiGainList);
}

RebateSteps EveryDaySteps()
{
    const PlayerData& player = PlayerData::Instance();
    RebateSteps steps;
    for (const auto* row : TableTianTianFanLi::Instance().GetDataList(player.TianTianFanLiCycle)) {
        steps.push_back(
            StepOf(row->id, row->day, row->award, player.TianTianFanLiProgress, player.TianTianFanLiGainStr));
    }
    return steps;
}

int GetTotalPay() { return PlayerData::Instance().Event09TotalWeekPurchaseRMB; }

/// Those that the player has paid enough to be shown.
RebateSteps AnimalSteps()
{
    PlayerData& player = PlayerData::Instance();
    const int paid = GetTotalPay();
    const std::string group = AnimalSpecialPage::GetEvent09ActiveID();
    RebateSteps steps;
    for (const DataEvent09& row : TableEvent09::Instance().Values()) {
        if (row.Group == group && paid >= row.MinDisplayPurchase) {
            steps.push_back(StepOf(row.ID, row.Price, row.Rewards, paid, player.Event09HasTakenList()));
        }
    }
    return steps;
}

bool IsAnimalBoxReady()
{
    const DateTime today = Util::GameDay();
    return PlayerData::Instance().Event09DailyReward < today;
}

bool HasClaimableStep(const RebateSteps& steps) { return std::ranges::any_of(steps, &RebateStep::IsClaimable); }

}

RebateSteps ThresholdPage::Sorted(RebateSteps steps)
{
    std::ranges::stable_sort(
        steps, {}, [](const Step& step) { return std::pair(Kit::ClaimOf(step.reached, step.taken), step.need); });
    return steps;
}

void ThresholdPage::ShowSteps(const RebateSteps& steps, int value, std::string (*caption)(int), void (*claim)(int))
{
    Kit::Fill(Ui("FR_Rewards"), steps, [=, this](View row, const Step& step) {
        row["LB_TargetPrice"].Text(caption(step.need));
        Kit::ShowProgress(row["FR_Progress"], value, step.need);
        Kit::ShowItems(row["FR_List"], step.award);
        Kit::ShowClaim(row["Claim"], Kit::ClaimOf(step.reached, step.taken),
            [this, claim, id = step.id] { Send([=] { claim(id); }); });
    });
    Ui().Optional("BT_ToShop").Click([] { Rebates::GoShopping(); });
}

bool DiamondRebatePage::CanGetXiaoFeiFanLiAward() { return HasClaimableStep(DiamondSteps()); }

void DiamondRebatePage::Refresh()
{
    constexpr size_t kAlwaysShown = 5;
    RebateSteps steps = Sorted(DiamondSteps());
    for (size_t shown = kAlwaysShown; shown < steps.size(); ++shown) {
        if (!steps[shown - 1].reached) {
            steps.resize(shown);
        }
    }
    ShowRestOf(EEventType::XiaoFeiFanLi);
    ShowSteps(
        steps, PlayerData::Instance().rebackDiamondSumUse, [](int need) { return Kit::Words("消耗{0}钻石", need); },
        [](int id) { NetManager::Instance().RequestGetSpringRMBReback(id); });
    Kit::ScrollTo(Ui("FR_Rewards"));
}

bool DailyRechargePage::CanMeiRiChongZhiGetAward()
{
    return Rebates::IsFreeBoxReady(EEventType::MeiRiChongZhi) || HasClaimableStep(DailyRechargeSteps());
}

void DailyRechargePage::Refresh()
{
    static constexpr int kAward = 2;
    const int paid = PlayerData::Instance().TotalTodayPurchaseRMB;
    ShowFreeBox(EEventType::MeiRiChongZhi);
    Ui("LB_RechargeNum").Text(Kit::Words("今日充值{0}元", paid));
    Kit::Countdown(Ui("FR_Time"), Util::GameDay().AddDays(1));
    ShowSteps(
        Sorted(DailyRechargeSteps()), paid, [](int need) { return Kit::Words(kMoneyText, need); },
        [](int id) { NetManager::Instance().RequestGetPurchaseEventAward(kAward, id, 0); });
    Kit::ScrollTo(Ui("FR_Rewards"));
}

bool EveryDayRebatePage::IsOffered()
{
    const Ints& firstPurchase = EventData::Instance().firstPurchase;
    return Rebates::Runs(EEventType::TianTianFanLi) && !firstPurchase.empty() && firstPurchase.front() > 0;
}

bool EveryDayRebatePage::CanTianTianFanLiGetAward()
{
    return Rebates::IsFreeBoxReady(EEventType::TianTianFanLi) || HasClaimableStep(EveryDaySteps());
}

void EveryDayRebatePage::Refresh()
{
    static constexpr int kAward = 3, kDayText = 530060;
    const PlayerData& player = PlayerData::Instance();
    const int days = player.TianTianFanLiProgress;
    ShowFreeBox(EEventType::TianTianFanLi);
    ShowRestOf(EEventType::TianTianFanLi);
    if (const auto activity = TableMainActivity::Instance().GetCurData(EEventType::TianTianFanLi)) {
        const int need = activity->eventParam;
        Ui("LB_RechargeNum")
            .Text(Kit::Words("今日充值{0}元", Format("{0}/{1}", std::min(need, player.TotalTodayPurchaseRMB), need)));
    }
    RebateSteps steps = EveryDaySteps();
    steps.resize(std::min(steps.size(), static_cast<size_t>((days + 7) / 3 * 3))); // five to seven days ahead
    ShowSteps(
        steps, days, [](int day) { return Kit::Words(kDayText, day); },
        [](int id) { NetManager::Instance().RequestGetPurchaseEventAward(kAward, id, 0); });
    Kit::ScrollTo(Ui("FR_Rewards"), static_cast<int>(std::ranges::find(steps, false, &Step::taken) - steps.begin()));
}

std::string AnimalSpecialPage::GetEvent09ActiveID()
{
    std::string group;
    if (const auto activity = TableMainActivity::Instance().GetCurData(EEventType::MaoGouTeDian)) {
        for (const std::string& part : activity->Group) {
            group += (group.empty() ? "" : ",") + part;
        }
    }
    return group;
}

bool AnimalSpecialPage::Event09Notice() { return IsAnimalBoxReady() || HasClaimableStep(AnimalSteps()); }

void AnimalSpecialPage::OnShow() { NetManager::Instance().RequestEvent09Info(); }

void AnimalSpecialPage::Refresh()
{
    static constexpr int kPaidText = 3050009;
    if (const auto hero = TableEvent09::Instance().GetHeroID(GetEvent09ActiveID())) {
        Ui("SP_Picture").Picture(hero->HeroPicture);
        Ui("LB_Title_1").Text(Kit::ItemName(NumberOr<int>(hero->HeroID)));
        Ui("LB_Title_2").Text(Kit::Words(NumberOr<int>(hero->Des)));
    }
    ShowRestOf(EEventType::MaoGouTeDian);
    ShowBox(IsAnimalBoxReady(), [] { NetManager::Instance().TakeEvent09DailyAward(); });
    ShowSteps(
        Sorted(AnimalSteps()), GetTotalPay(), [](int need) { return Kit::Words(kPaidText, need); },
        [](int id) { NetManager::Instance().TakeEvent09(id); });
}
