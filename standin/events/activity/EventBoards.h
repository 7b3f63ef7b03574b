#pragma once

#include "standin/Player.h"

/// The rankings of the draws, and the board of their winners. A ranking is named by its activity's type and a sub type
/// (1 or 2). When an activity's run is over, the awards of its places are mailed.
namespace EventBoards {

/// Nothing happens unless the activity runs.
void AddScore(Player& player, int type, int subType, int points);
/// Tells everybody of a fine prize.
void Announce(Player& player, int type, int subType, int item, int count);

}
