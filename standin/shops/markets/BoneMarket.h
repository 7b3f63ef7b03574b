#pragma once

class Player;

/// What a player's partners see of his day in the bone market.
namespace BoneMarket {

float Ratio(const Player& player);
int Stock(const Player& player);

}
