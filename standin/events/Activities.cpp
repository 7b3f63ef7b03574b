/*
 * Works out from the calendar's rows which entries of an activity type run for a player now.
 * AllRunning drops the rows above his level and turns the others into a start and an end that the
 * present must lie between; Running takes the first of them in table order. Nothing is stored per
 * player, so the answer follows the clock and his level.
 */
#include "standin/events/Activities.h"

#include "standin/Realm.h"
#include "standin/Rules.h"
#include "tables/events/CalendarTables.h"

namespace {

enum TimeType { FixedDate = 1, ServerOpening = 2 }; // all others count from his registration

/// `firstDay` began with his registration. The minimum when the row names no date.
DateTime ActivityStart(Realm& realm, DateTime firstDay, const DataMainActivity& row)
{
    constexpr int kDayStart = 5;
    const Ints& when = row.EventStartTime;
    if (row.EventTimeType == FixedDate) {
        // Year, month and day are required; a fourth number is the hour, which is otherwise
        // midnight.
        return when.size() < 3 ? DateTime() : DateTime(when[0], when[1], when[2], when.size() == 4 ? when[3] : 0);
    }
    if (when.empty()) {
        return {};
    }
    const DateTime first = row.EventTimeType == ServerOpening ? realm.Opened().Date().AddHours(kDayStart) : firstDay;
    // Days count from 1: a 1 means the first day itself, a 3 falls two days after it.
    return first.AddDays(when[0] - 1);
}

std::span<const DataMainActivity* const> EntriesOf(int type)
{
    static const Dict<int, std::vector<const DataMainActivity*>> byType = [] {
        Dict<int, std::vector<const DataMainActivity*>> entries;
        for (const DataMainActivity& row : Rules::Rows<TableMainActivity>()) {
            entries[row.TypeId].push_back(&row);
        }
        return entries;
    }();
    const auto found = byType.Find(type);
    return found ? std::span(*found) : std::span<const DataMainActivity* const>();
}

/// Rankings by power end at midnight, as their clocks say, and not when the game's day does.
DateTime ActivityEnd(DateTime start, const DataMainActivity& row)
{
    const bool ranking = std::ranges::count(TableMainActivity::EventType0024List, row.TypeId) > 0;
    // A ranking that starts on the 10th at 5:00 and lasts 7 days ends on the 17th at 0:00, other
    // activities at 5:00 that day.
    return (ranking && row.EventTimeType != FixedDate ? start.Date() : start).AddDays(row.continueDays);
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
    const DateTime now = ServerTime::Now(),
                   firstDay = ServerTime::StartOf(ServerTime::Today() - player.DayOfLife() + 1);
    const int level = player.Level();
    for (const DataMainActivity* row : EntriesOf(type)) {
        if (level < row->unlockLevel) {
            continue;
        }
        const DateTime start = ActivityStart(player.realm, firstDay, *row);
        // The end is outside the run, so an entry that starts just as another ends doesn't overlap
        // it.
        if (const DateTime end = ActivityEnd(start, *row); start <= now && now < end) {
            runs.push_back({ *row, start, end });
        }
    }
    return runs;
}

std::string_view Activities::NameOf(int type) { return EntriesOf(type).front()->Desc; }
