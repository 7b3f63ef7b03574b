#pragma once

#include "standin/Call.h"

/// The chests of animals and boards, by their rows in `TableUnitChest`.
namespace UnitChests {

/// Draws what so many chests hold and gives it; the client reveals it after the reply. Refuses an unknown chest. So
/// many times the usual share of SR and SSR cards is in them.
void Open(Call& call, int chestId, int count = 1, float luck = 1);
/// The place of the yard that the next won chest gets; -1 when there is none.
int FreePlace(Player& player);
/// Puts a won chest into a free place of the yard. False when there is none.
bool Award(Player& player, int chestId);
/// Tells the chests in the yard. With the month card's opener, those that wait start by themselves.
void TellPlaces(Player& player);

}
