#pragma once

#include "tables/BaseTableReader.h"

/// One table holds the contents of all editions of an event. Its rows say in a `Group` cell to which one they belong
/// ("ParamCondition,3"), and `CondtionSystem::Check` compares that with the group of the calendar entry that runs.

/// The name of the edition; empty when the cell has none.
inline std::string_view EditionOf(const Strings& group)
{
    return group.size() < 2 ? std::string_view() : std::string_view(group[1]);
}

template <class Key, class Row> using Editions = Dict<Key, std::vector<const Row*>>;

/// The rows of each edition, in file order.
template <class Row> Editions<std::string, Row> ByEdition(const BaseTableReader<Row>& table, Strings Row::* group)
{
    Editions<std::string, Row> editions;
    for (const Row& row : table.Values()) {
        editions[EditionOf(row.*group)].push_back(&row);
    }
    return editions;
}

/// For tables that count their editions. A row without a number belongs to none and is noted with the table's errors.
template <class Row> Editions<int32_t, Row> ByEditionNumber(const BaseTableReader<Row>& table, Strings Row::* group)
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
