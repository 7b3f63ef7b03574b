#pragma once

#include "features/events/spring/SpringPlays.h"
#include "standin/Rewards.h"

/// What the spring festival adds to a play on its day.
namespace SpringBonus {

/// See `SpringPlays::Bonus`; 0 on all other days.
int Today(Player& player, SpringFestivalPlay play);
/// How many times over the play's rewards are given.
inline int Factor(Player& player, SpringFestivalPlay play) { return 1 + Today(player, play); }

}
