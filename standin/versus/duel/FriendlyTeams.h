#pragma once

#include "standin/Player.h"

/// In a friendly duel both teams are drawn from the animals and boards of both players.
namespace FriendlyTeams {

/// Sends each of them what there is to draw from, and calls `begin` once both have told their teams.
void Draw(Player& host, Player& guest, std::function<void()> begin);
/// The team that his client has drawn.
void Take(Player& player, const std::string& team);
/// The last one of a player, as his opponent is told it; empty when he never had one.
std::string Of(const Player& player);

}
