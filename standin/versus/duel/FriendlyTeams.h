#pragma once

#include "standin/Player.h"

/// In a friendly duel both teams are drawn from the animals and boards of both players.
namespace FriendlyTeams {

/// Sends each of them what there is to draw from, and calls `onEnd` once both have told their teams, or one of them
/// doesn't come.
void Draw(Player& host, Player& guest, std::function<void(bool drawn)> onEnd);
/// The team that his client has drawn.
void Take(Player& player, const std::string& team);
/// He won't come: nothing is drawn any more for him and his friend.
void CallOff(const Player& player);
/// The last one of a player, as his opponent is told it; empty when he never had one.
std::string Of(const Player& player);

}
