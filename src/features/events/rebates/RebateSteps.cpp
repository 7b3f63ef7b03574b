/*
 * Sets the player's recorded progress against table rows to tell which rewards are reached, taken
 * or waiting. Most pages go through StepOf, which turns a row, a progress value and the list of
 * taken ids into a Step. The daily first payment and its chests yield a Kit::Claim instead. The
 * tests for each page then reduce these to one answer, often together with a free box. Nothing is
 * kept between calls, so an answer follows the player's data at once.
 */
#include "features/events/rebates/RebateSteps.h"

#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPurchases.h"
#include "features/home/MainFastShowManager.h"
#include "settings/EventSettings.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "util/Time.h"
#include "util/Witness.h"

namespace {

constexpr int kDailyFirstPayment = 6;

// Reaching the need exactly is enough: a need of 100 is met at 100. Once the id is in `taken`, the
// step stays reached but can't be claimed.
Rebates::Step StepOf(uint32_t id, int need, const IntLists& award, int value, const Ints& taken)
{
    return { static_cast<int>(id), need, award, value >= need, std::ranges::count(taken, static_cast<int>(id)) > 0 };
}

// Fits any table whose rows have `id`, `need` and `award`; the steps keep the order of the table.
template <class Table> Rebates::Steps StepsOfTable(int value, const Ints& taken)
{
    Rebates::Steps steps;
    for (const auto& row : Table::Instance().Values()) {
        steps.push_back(StepOf(row.id, row.need, row.award, value, taken));
    }
    return steps;
}

bool HasClaimableStep(const Rebates::Steps& steps) { return Witness::Any(steps, &Rebates::Step::IsClaimable); }

}

bool Rebates::Runs(int eventType) { return TableMainActivity::Instance().GetRestTime_Sec(eventType) > 0; }

bool Rebates::IsFreeBoxReady(int eventType)
{
    const auto opened = PlayerPurchases::Instance().freeBoxDic.Find(eventType);
    // A box without an entry was never opened and is ready. Otherwise a full day must pass,
    // whatever the date: opened on Monday at 20:00, it is ready on Tuesday at 20:00.
    return !opened || (Util::GetCurrentDateTime() - *opened).TotalDays() >= 1;
}

Rebates::Steps Rebates::DiamondSteps()
{
    const PlayerPurchases& player = PlayerPurchases::Instance();
    return StepsOfTable<TableRmbDiamondReback>(player.rebackDiamondSumUse, player.rebackDiamondGainList);
}

Rebates::Steps Rebates::DailyRechargeSteps()
{
    const PlayerPurchases& player = PlayerPurchases::Instance();
    return StepsOfTable<TableMeiRiChongZhi>(player.TotalTodayPurchaseRMB, player.MeiRiChongZhiGainList);
}

Rebates::Steps Rebates::EveryDaySteps()
{
    const PlayerPurchases& player = PlayerPurchases::Instance();
    Steps steps;
    // Only the rows of the player's present cycle count, and progress is measured against their
    // `day`.
    for (const auto* row : TableTianTianFanLi::Instance().GetDataList(player.TianTianFanLiCycle)) {
        steps.push_back(
            StepOf(row->id, row->day, row->award, player.TianTianFanLiProgress, player.TianTianFanLiGainStr));
    }
    return steps;
}

Rebates::Steps Rebates::AnimalSteps()
{
    const int paid = PlayerPurchases::Instance().Event09TotalWeekPurchaseRMB;
    const std::string group = GetEvent09ActiveID();
    Steps steps;
    for (const DataEvent09& row : TableEvent09::Instance().Values()) {
        // Being shown and being reached are separate. A row with MinDisplayPurchase 100 and Price
        // 300 appears at 100 paid but can be claimed only from 300.
        if (row.Group == group && paid >= row.MinDisplayPurchase) {
            steps.push_back(
                StepOf(row.ID, row.Price, row.Rewards, paid, PlayerEvents::Instance().Event09HasTakenList()));
        }
    }
    return steps;
}

// Goes by the game day and not by elapsed time as IsFreeBoxReady does: the box is ready as soon as
// the stored day lies before the present one.
bool Rebates::IsAnimalBoxReady() { return PlayerEvents::Instance().Event09DailyReward < Util::GameDay(); }

std::string Rebates::GetEvent09ActiveID()
{
    std::string group;
    if (const auto activity = TableMainActivity::Instance().GetCurData(EEventType::MaoGouTeDian)) {
        for (const std::string& part : activity->Group) {
            // The joined text must equal the Group of the DataEvent09 rows, since AnimalSteps
            // compares the two as strings: parts 3 and 4 give "3,4".
            group += (group.empty() ? "" : ",") + part;
        }
    }
    return group;
}

Kit::Claim Rebates::DailyFirstClaim()
{
    const PlayerPurchases& player = PlayerPurchases::Instance();
    return Kit::ClaimOf(player.TotalTodayPurchaseRMB >= kDailyFirstPayment, player.bMeiRiShouChongGainToday > 0);
}

Kit::Claim Rebates::DailyFirstChest(int days)
{
    const PlayerPurchases& player = PlayerPurchases::Instance();
    // The list of taken chests holds the numbers of days themselves, so `days` serves both as the
    // threshold and as the key.
    return Kit::ClaimOf(
        player.MeiRiShouChongProgress >= days, std::ranges::count(player.MeiRiShouChongBigAwardGainList, days) > 0);
}

bool Rebates::delayFirstPurchase648()
{
    // Once the rebate is taken, the page stays only while GetFirst648 still holds.
    return Runs(EEventType::OncePurchase)
        && (PlayerPurchases::Instance().OncePurchaseRebateState != kOnceTaken
            || MainFastShowManager::Instance().GetFirst648());
}

bool Rebates::CanGetXiaoFeiFanLiAward() { return HasClaimableStep(DiamondSteps()); }

bool Rebates::CanMeiRiChongZhiGetAward()
{
    return IsFreeBoxReady(EEventType::MeiRiChongZhi) || HasClaimableStep(DailyRechargeSteps());
}

bool Rebates::CanTianTianFanLiGetAward()
{
    return IsFreeBoxReady(EEventType::TianTianFanLi) || HasClaimableStep(EveryDaySteps());
}

bool Rebates::CanMeiRiShouChongGetAward()
{
    // Three things can wait here: the free box, today's reward, and a chest for any number of days
    // listed in the settings.
    return IsFreeBoxReady(EEventType::MeiRiShouChong) || DailyFirstClaim() == Kit::Claim::Ready
        || Witness::Any(GameDefines::MeiRiShouChongBigAwardKey,
            [](int days) { return DailyFirstChest(days) == Kit::Claim::Ready; });
}

bool Rebates::CanOncePurchaseGetAward() { return PlayerPurchases::Instance().OncePurchaseRebateState == kOncePaid; }

bool Rebates::Event09Notice() { return IsAnimalBoxReady() || HasClaimableStep(AnimalSteps()); }
