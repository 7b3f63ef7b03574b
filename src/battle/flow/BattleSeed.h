#pragma once

#include <string_view>

/// The number from which everything is drawn that both sides of a battle and its replay must draw alike; each draw adds
/// an offset of its own.
namespace BattleSeed {

/// The first three characters of a key. Shorter keys count as "1111", and what isn't a number as 0.
int FromKey(std::string_view key);
/// The present battle's. Battles of a single player draw a new one each time they ask.
int Next();
/// From the ids of both players.
int OfPlayers(int turn = 0);

}
