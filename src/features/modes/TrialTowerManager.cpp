/*
 * Works out what the tower's hang-up time has earned and which floor gifts are waiting. SweepTime
 * measures the seconds since sweepStartTime up to the cap from OneDaySecond, and Gathered turns
 * them into a share of that same period. The award list and the hang-up check both rest on
 * Gathered. Gifts are judged by currentPass and giftGetedList.
 */
#include "features/modes/TrialTowerManager.h"

#include "core/player/GradeType.h"
#include "core/player/PlayerLevel.h"
#include "features/events/SpringFestivalManager.h"
#include "settings/ModeSettings.h"
#include "tables/modes/TrialTables.h"
#include "util/Time.h"
#include "util/goods/Costs.h"

#include <algorithm>

namespace {

constexpr float kDay = 86400;

}

int TrialTowerManager::OneDaySecond()
{
    // A grade bonus of 0.5 stretches the period to 129600 seconds.
    return ToInt((PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::TrialHangUpMax)) + 1) * kDay);
}

int TrialTowerManager::SweepTime()
{
    // Time beyond the period earns nothing more.
    return ToInt(std::min<double>((Util::GetCurrentDateTime() - sweepStartTime).TotalSeconds(), OneDaySecond()));
}

int TrialTowerManager::GetEmemyPower(int trialId)
{
    const auto row = TableTrial::Instance()[static_cast<uint32_t>(trialId)];
    return row ? row->power_value : 0;
}

/// Exact, as the server counts: a thing that is whole shows.
double TrialTowerManager::Gathered(int seconds, int perPeriod)
{
    const double factor = SpringFestivalManager::Instance().GetSpringPlayParam(SpringFestivalPlay::TrialTower) + 1;
    // The amount is spread over the whole period, so half of it turns 10 into 5 at factor 1. The
    // factor is a double and comes first, which keeps integer division out.
    return factor * perPeriod * seconds / OneDaySecond();
}

IntLists TrialTowerManager::GetSweepAwardByTime(int seconds, int floor)
{
    // A floor of 0 or less stands for the one reached; an unknown floor gives no awards.
    const auto row = TableTrial::Instance()[static_cast<uint32_t>(floor > 0 ? floor : currentPass)];
    IntLists awards = row ? row->sweepAward : IntLists();
    for (Ints& award : awards) {
        award.at(1) = ToInt(Gathered(seconds, award.at(1)));
    }
    return awards;
}

int TrialTowerManager::GetFreeSweepMaxCount()
{
    return static_cast<int>(std::ranges::count_if(GameDefines::TrialSweepCostArr, [](int cost) { return cost < 1; }));
}

bool TrialTowerManager::IsCanGetHangUp()
{
    const auto row = TableTrial::Instance()[static_cast<uint32_t>(currentPass)];
    const int seconds = row ? SweepTime() : 0;
    return seconds >= kShortestSweep
        && std::ranges::any_of(row->sweepAward, [&](const Ints& award) { return Gathered(seconds, award.at(1)) > 0; });
}

bool TrialTowerManager::HasTakenGift(int id) const { return std::ranges::count(giftGetedList, id) > 0; }

bool TrialTowerManager::CanShowGiftRedPoint()
{
    return std::ranges::any_of(TableTrialGift::Instance().Values(), [this](const DataTrialGift& gift) {
        // A gift for exactly the floor reached already counts.
        return gift.passLevel <= currentPass && !HasTakenGift(static_cast<int>(gift.id));
    });
}

int TrialTowerManager::GetGiftIndex()
{
    for (const DataTrialGift& gift : TableTrialGift::Instance().Values()) { // in the order of their floors
        // Whether the floor has been reached isn't asked here. The index is the id less one, so 0
        // means either gift 1 or that all are taken.
        if (!HasTakenGift(static_cast<int>(gift.id))) {
            return static_cast<int>(gift.id) - 1;
        }
    }
    return 0;
}
