#pragma once

class Player;

/// What a player has used of the items that work for a while.
namespace UserBuffs {

/// Uses up one of the ranked defeats that cost no points; false when he has none left.
bool TryProtectScore(Player& player);

}
