#pragma once

#include "base/Maybe.h"

class ActionParam;
class DataActorGrowth;
class Player;

namespace Yard {

/// What an animal of the yard is and earns at a level of its growth; nothing for others.
Maybe<const DataActorGrowth> GrowthRow(const ActionParam& animal, int level);
/// After something has changed what his animals earn: they keep what they have earned until now, and his client hears
/// of the new pace. It asks for no animal that it hasn't heard of.
void FollowPaces(Player& player);
/// After an animal joined him: it begins to grow and to earn.
void SettleIn(Player& player);
/// What one animal wishes for today is the other's wish from now on.
void PassOnWish(Player& player, int animal, int heir);

}
