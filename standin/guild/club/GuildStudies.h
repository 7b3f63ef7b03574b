#pragma once

#include "standin/Keeper.h"

class DataGuildSkill;

/// What a player has learnt in guilds; it stays with him.
struct GuildStudies {
    static constexpr auto kSavedAs = "guildStudies";
    void Keep(Keeper& keep) { keep(progress, goldSpent, recovered, diamondsToday); }

    /// The level that he has reached; the first for a skill that he hasn't begun.
    Maybe<const DataGuildSkill> RowOf(int type) const;
    float ValueOf(int type) const;

    std::map<int, int> progress; // by the type of skill
    int goldSpent = 0; // studies that haven't come back yet
    DateTime recovered;
    int diamondsToday = 0;
};
