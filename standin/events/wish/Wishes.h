#pragma once

#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EventGroups.h"

/// What the families of the wish event share.
namespace Wishes {

/// The rows of a table that are in force for him; none while the event doesn't run.
template <class Table> auto Rows(Player& player)
{
    std::vector<const Rules::RowOf<Table>*> rows;
    const auto run = Activities::Running(player, EEventType::WishTask);
    for (const auto& row : Rules::Rows<Table>()) {
        if (run && row.GroupID == NumberOr(EditionOf(run->row.Group))) {
            rows.push_back(&row);
        }
    }
    return rows;
}

/// Refuses a place that the list doesn't have.
template <class T> T At(const std::vector<T>& list, int place)
{
    Require(place >= 0 && place < std::ssize(list));
    return list[static_cast<size_t>(place)];
}

/// A saved struct, which begins anew with each run of the event.
template <class State> State& StateOf(Player& player)
{
    const auto run = Activities::Running(player, EEventType::WishTask);
    State& state = player.State<State>();
    if (const int activity = run ? static_cast<int>(run->row.Id) : 0; state.activity != activity) {
        state = {};
        state.activity = activity;
    }
    return state;
}

/// "1,5;2,7"
template <class Map> std::string PairText(const Map& pairs)
{
    std::string text;
    for (const auto& [key, value] : pairs) {
        text += Format(text.empty() ? "{0},{1}" : ";{0},{1}", key, value);
    }
    return text;
}

}
