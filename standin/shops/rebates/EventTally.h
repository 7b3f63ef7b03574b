#pragma once

#include "standin/Rewards.h"

/// What a player has done in the present run of one event. It begins anew with the next run.
struct EventTally {
    void Keep(Keeper& keep) { keep(activity, total, round, taken, counts, last, box); }
    int activity = 0; // the calendar's entry; 0 while none runs
    int total = 0, round = 0;
    std::set<int> taken;
    std::map<int, int> counts;
    DateTime last; // when `total` last grew
    DateTime box; // when its daily box was last opened

    static EventTally& Of(Player& player, int eventType);
    /// Refuses unless the event runs.
    static EventTally& Running(Player& player, int eventType);
    /// Marks a reward as taken; refuses one that isn't reached or was taken before.
    void Take(int id, bool reached) { Require(reached && taken.insert(id).second); }
    /// Adds one, once a day.
    void CountToday();
    std::string TakenText() const;
};
