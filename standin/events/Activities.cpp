#include "standin/events/Activities.h"

#include "standin/Realm.h"
#include "standin/Rules.h"
#include "tables/events/CalendarTables.h"

namespace {

/// The minimum when the row names no date.
DateTime ActivityStart(Player& player, const DataMainActivity& row)
{
    enum TimeType { FixedDate = 1, ServerOpening = 2 }; // all others count from his registration
    constexpr int kDayStart = 5;
    const Ints& when = row.EventStartTime;
    if (row.EventTimeType == FixedDate) {
        return when.size() < 3 ? DateTime() : DateTime(when[0], when[1], when[2], when.size() == 4 ? when[3] : 0);
    }
    if (when.empty()) {
        return {};
    }
    const DateTime first = row.EventTimeType == ServerOpening
        ? player.realm.Opened().Date().AddHours(kDayStart)
        : ServerTime::StartOf(ServerTime::Today() - player.DayOfLife() + 1);
    return first.AddDays(when[0] - 1);
}

}

std::optional<Activities::Run> Activities::Running(Player& player, int type)
{
    const std::vector<Run> runs = AllRunning(player, type);
    return runs.empty() ? std::nullopt : std::optional(runs.front());
}

std::vector<Activities::Run> Activities::AllRunning(Player& player, int type)
{
    std::vector<Run> runs;
    const DateTime now = ServerTime::Now();
    for (const DataMainActivity& row : Rules::Rows<TableMainActivity>()) {
        if (row.TypeId != type || player.Level() < row.unlockLevel) {
            continue;
        }
        const DateTime start = ActivityStart(player, row);
        if (const DateTime end = start.AddDays(row.continueDays); start <= now && now < end) {
            runs.push_back({ row, start, end });
        }
    }
    return runs;
}
