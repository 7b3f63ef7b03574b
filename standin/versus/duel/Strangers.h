#pragma once

#include "standin/Player.h"

/// Somebody invented whom a player meets in duels when nobody else is there. He stays as he is for the day, and grows a
/// little from day to day. The player's client makes his team.
struct Stranger {
    void Keep(Keeper& keep) { keep(id, level, score, power, levelsGained, lastMet, keep.Days(lastGrown)); }

    int id = 0; // his row in `TableServerNames`: name, head and region
    int level = 1, score = 0, power = 0;
    int levelsGained = 0; // by all his animals and boards
    int lastMet = 0; // the number of that meeting
    int lastGrown = 0; // a day of the game
};

/// Each player has his own circle of them, in which no two share a name.
namespace Strangers {

/// One who is about as strong as the player, and whom he hasn't met in his last ten duels.
Stranger Meet(Player& player);

}
