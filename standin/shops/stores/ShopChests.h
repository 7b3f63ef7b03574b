#pragma once

class Player;

namespace ShopChests {

/// The more a player has opened, the better are their odds; he is told.
void Count(Player& player, int chest, int count = 1);

}
