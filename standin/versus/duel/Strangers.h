#pragma once

#include "standin/Player.h"

/// Somebody invented whom a player meets in duels when nobody else is there. All that others see of him stays as it is
/// for the day, and grows a little from day to day.
struct Stranger {
    void Keep(Keeper& keep)
    {
        keep(id, level, score, power, levelsGained, guild, shape, animals, boards, lastMet, lastGrown);
    }

    /// For the client, which adds no more than the levels and what the score allows.
    std::string Formation() const;

    int id = 0; // his row in `TableServerNames`: name, head and region
    int level = 1, score = 0, power = 0;
    int levelsGained = 0; // by all his animals and boards
    int guild = 0; // his row in `TableAIGuild`; 0: none
    int shape = 1; // of his formation
    std::map<int, int> animals {}, boards {}; // place → type
    int lastMet = 0; // the number of that meeting
    int lastGrown = 0; // a day of the game
};

/// Each player has his own circle of them, in which no two share a name or a formation.
namespace Strangers {

/// One who is about as strong as the player, and whom he hasn't met in his last ten duels.
Stranger Meet(Player& player);
/// The player never sees the one whom he has met last again.
void ForgetLast(Player& player);

}
