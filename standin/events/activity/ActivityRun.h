#pragma once

#include "standin/Rewards.h"
#include "standin/events/Activities.h"
#include "tables/events/CalendarTables.h"

/// A player's state for each type of activity. It begins anew with every run of that activity.
template <class T> struct PerRun {
    void Keep(Keeper& keep) { keep(runs, states); }

    /// Nothing while the activity doesn't run.
    Maybe<T> Of(Player& player, int type)
    {
        const auto run = Activities::Running(player, type);
        if (!run) {
            return nullptr;
        }
        if (const int id = static_cast<int>(run->row.Id); std::exchange(runs[type], id) != id) {
            states[type] = {};
        }
        return &states[type];
    }
    /// Refuses unless the activity runs.
    T& Running(Player& player, int type)
    {
        const Maybe<T> state = Of(player, type);
        Require(state != nullptr);
        return *state;
    }

    std::map<int, int> runs; // the calendar's entry that each state belongs to
    std::map<int, T> states;
};

/// A contest is paid for once its run has ended, and its record stands while the results are shown. True when the next
/// run has begun: then the caller begins the record anew.
template <class Record, class Pay> bool EntersNextRun(Player& player, int type, Record& record, Pay pay)
{
    const auto running = Activities::Running(player, type);
    const int run = running ? static_cast<int>(running->row.Id) : 0;
    if (record.run != 0 && run != record.run && !std::exchange(record.paid, true)) {
        pay();
    }
    if (run == 0 || run == record.run) {
        return false;
    }
    record.run = run;
    record.paid = false;
    return true;
}
