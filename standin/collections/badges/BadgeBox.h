#pragma once

#include "standin/Player.h"

/// What the stand-in keeps of a player's badges.
struct BadgeBox {
    struct Held {
        void Keep(Keeper& keep) { keep(tableId, exp, stars, wearer); }
        int tableId = 0, exp = 0, stars = 0;
        int wearer = 0; // the animal's type; 0: nobody
    };

    static constexpr auto kSavedAs = "badges";
    void Keep(Keeper& keep) { keep(badges, lastId, drawsToday, setting); }

    std::map<int, Held> badges; // by id
    int lastId = 0, drawsToday = 0, setting = 0;
    std::vector<int> gone; // since his last login; not saved

    /// An animal that has become a hero goes on wearing what it wore, and the client hears of it.
    static void FollowHeroes(Player& player);
};
