#pragma once

#include "core/Conditions.h"
#include "tables/CalendarTables.h"

/// One table holds the contents of all editions of an event. Its rows say in a `Group` cell to which edition they
/// belong
/// ("ParamCondition,3"), and `CondtionSystem::Check` compares that with the group of the calendar entry that runs.

/// The name of the edition; empty when the cell has none.
inline std::string_view EditionOf(const Strings& group)
{
    return group.size() < 2 ? std::string_view() : std::string_view(group[1]);
}

template <class Key, class Row> using Editions = Dict<Key, std::vector<const Row*>>;

/// The rows of each edition, in file order.
template <class Row> Editions<std::string, Row> ByEdition(const BaseTableReader<Row>& table, Strings Row::*group)
{
    Editions<std::string, Row> editions;
    for (const Row& row : table.Values()) {
        editions[EditionOf(row.*group)].push_back(&row);
    }
    return editions;
}

/// For tables that count their editions. A row without a number belongs to none and is noted with the table's errors.
template <class Row> Editions<int32_t, Row> ByEditionNumber(const BaseTableReader<Row>& table, Strings Row::*group)
{
    Editions<int32_t, Row> editions;
    for (const Row& row : table.Values()) {
        if (const auto number = ParseNumber<int32_t>(EditionOf(row.*group))) {
            editions[*number].push_back(&row);
        } else {
            table.AddError("a group without a number");
        }
    }
    return editions;
}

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
