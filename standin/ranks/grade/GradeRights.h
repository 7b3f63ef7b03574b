#pragma once

#include "core/player/GradeType.h"

class Player;

/// What the grade of a player's account grants him.
namespace GradeRights {

/// The sum of his rights of that kind: a number of times, a share on top, or the share of a price that he pays.
float Of(const Player& player, GradeType type);
/// The same, less 1 for each use today; so a discount is gone after one.
float Left(const Player& player, GradeType type);
void Use(Player& player, GradeType type);
/// Uses a free turn; false when he has none left.
bool TryUse(Player& player, GradeType type);

}
