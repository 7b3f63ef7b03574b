/*
 * Answers when the world boss is there, which row applies and how many fights remain. Nothing is
 * stored: hours and free fights are read from the client settings on each call, and the counts of
 * fights and awards come from PlayerEvents. IsStart and the two countdowns share TodayAt, and
 * WeekId builds on IsStart.
 */
#include "features/modes/boss/WorldBossSchedule.h"

#include "core/player/PlayerEvents.h"
#include "features/UnLockType.h"
#include "features/modes/boss/WorldBossData.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tables/events/EEventType.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kHoursSetting = 20162, kFreeFightsSetting = 20164;

/// Hours that can't be read begin and end at midnight: the boss never comes.
DateTime TodayAt(const std::string& hours, size_t place)
{
    const Ints numbers = ServerText::Numbers(hours);
    const DateTime midnight = Util::GetCurrentDateTime().Date();
    // The four numbers are start hour, start minute, end hour and end minute, so place is 0 for
    // the start and 2 for the end. With 12, 30, 21, 0, place 2 gives 21:00.
    return numbers.size() < 4 ? midnight : midnight.AddHours(numbers[place]).AddMinutes(numbers[place + 1]);
}

bool IsSharedDay(DateTime day)
{
    return day.DayOfWeek() == DayOfWeek::Wednesday || day.DayOfWeek() == DayOfWeek::Saturday;
}

}

std::string WorldBossSchedule::Setting(int id)
{
    const auto row = TableClientConfig::Instance().GetData(static_cast<uint32_t>(id));
    return row ? row->value : std::string();
}

bool WorldBossSchedule::IsShow()
{
    return Calendar::Runs(EEventType::DevilBattle) && Util::IsUnlockFunction(UnLockType::WorldBoss);
}

bool WorldBossSchedule::UnlockOtherWorldBoss() { return Calendar::Runs(EEventType::CrossWorldBoss); }
bool WorldBossSchedule::BeingOtherWorldBoss() { return IsSharedDay(Util::GameDay()); }

bool WorldBossSchedule::IsStart()
{
    return Util::GetCurrentDateTime() > TodayAt(Setting(kHoursSetting), 0) && GetEndTime().TotalSeconds() > 0;
}

TimeSpan WorldBossSchedule::GetStartTime()
{
    const DateTime now = Util::GetCurrentDateTime(), start = TodayAt(Setting(kHoursSetting), 0);
    // Once today's start has passed, this counts to tomorrow's, even while the boss is still
    // there.
    return (start > now ? start : start.AddDays(1)) - now;
}

// Turns negative after the end, which IsStart relies on.
TimeSpan WorldBossSchedule::GetEndTime() { return TodayAt(Setting(kHoursSetting), 2) - Util::GetCurrentDateTime(); }

int WorldBossSchedule::WeekId()
{
    constexpr int kSunday = 7, kSharedOnWednesday = 8, kSharedOnSaturday = 9;
    if (OtherWorldBossIsHere()) {
        return Util::GameDay().DayOfWeek() == DayOfWeek::Wednesday ? kSharedOnWednesday : kSharedOnSaturday;
    }
    DateTime day = Util::GetCurrentDateTime();
    if (!IsStart()) {
        // A shared day has no ordinary row, so it is stepped over. On a Thursday outside the
        // hours, with sharing on, yesterday was Wednesday and the result is Tuesday, row 2.
        day = day.AddDays(UnlockOtherWorldBoss() && IsSharedDay(day.AddDays(-1)) ? -2 : -1);
    }
    return day.DayOfWeek() == DayOfWeek::Sunday ? kSunday : static_cast<int>(day.DayOfWeek());
}

int WorldBossSchedule::FreeFights() { return ParseNumber<int>(Setting(kFreeFightsSetting)).value_or(0); }

int WorldBossSchedule::FightsLeft()
{
    const PlayerEvents& player = PlayerEvents::Instance();
    // With 3 free, 2 bought and 4 fought, 1 is left.
    return FreeFights() + player.WorldPvBossBuyFightCount - player.WorldPvBossFightCount;
}

bool WorldBossSchedule::IsMax() { return FightsLeft() <= 0; }

bool WorldBossSchedule::HasRedPointLimitCount()
{
    // Bought fights don't count here: after 3 of 3 free ones the dot goes out, even if FightsLeft
    // is still above 0.
    return IsStart() && PlayerEvents::Instance().WorldPvBossFightCount < FreeFights();
}

bool WorldBossSchedule::HasAchievementRedPoint()
{
    const PlayerEvents& player = PlayerEvents::Instance();
    const auto waits = [&](const Ptr<DevilLeaderRecord>& record) {
        // Only records with a positive DevilBattleID can wait, until their goal's ID is in the
        // list of awards taken.
        return record->DevilBattleID > 0 && std::ranges::count(player.WorldPvBossGetAwardList, record->ID) == 0;
    };
    return !OtherWorldBossIsHere() && std::ranges::any_of(player.WorldPvBossAwardList, waits);
}
