/*
 * Compares a player's level with the one a table demands; a missing row demands INT_MAX, beyond
 * ordinary levels.
 */
#include "standin/Openings.h"

#include "standin/Player.h"
#include "standin/Rules.h"
#include "tables/ClientConfigTables.h"

#include <limits>

int OpeningLevel(int function)
{
    const auto row = Rules::Find<TableUnlockLevel>(function);
    return row ? row->unlockParam : std::numeric_limits<int>::max();
}

bool HasOpened(const Player& player, int function) { return player.Level() >= OpeningLevel(function); }
