#pragma once

#include "standin/Keeper.h"

/// What the stand-in keeps of a player's treasures.
struct TreasureCase {
    struct Held {
        void Keep(Keeper& keep) { keep(count, level, star, progress); }
        int count = 0, level = 0, star = 0, progress = 0;
    };

    static constexpr auto kSavedAs = "treasures";
    void Keep(Keeper& keep) { keep(treasures, skills); }

    /// "type,level;…"
    std::string SkillText() const;

    std::map<int, Held> treasures; // by type
    std::map<int, int> skills; // type → level
};
