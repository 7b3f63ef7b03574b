#pragma once

#include "core/Conditions.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EventGroups.h"

/// What a table holds for an event of the calendar. Rows that go by the weeks since the server's opening are measured
/// at the event's start, and those of the table's last week serve all later weeks.
template <class Row>
std::vector<const Row*> RowsOfEvent(const BaseTableReader<Row>& table, int type, const DataMainActivity& event)
{
    const auto kind = [](const Strings& group) { return group.empty() ? std::string_view() : group[0]; };
    std::vector<const Row*> rows
        = table.Where([&](const Row& row) { return row.TypeId == type && kind(row.Group) == kind(event.Group); });
    int lastWeek = 1;
    for (const Row* row : rows) {
        lastWeek = std::max(lastWeek, NumberOr(EditionOf(row->Group)));
    }
    const std::string start = TableMainActivity::Instance().GetEventStartTime(event).ToString();
    std::erase_if(rows, [&](const Row* row) {
        Strings group = row->Group;
        group.insert(group.end(), { ToText(lastWeek), start });
        return !CondtionSystem::Check(group, event.Group);
    });
    return rows;
}
