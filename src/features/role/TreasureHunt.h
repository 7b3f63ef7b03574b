#pragma once

#include "ui/kit/Price.h"

/// What the treasure hunt has for the player without diamonds.
namespace TreasureHunt {

/// The points that the chest takes.
Kit::Price ChestPoints();
bool IsChestReady();
int TicketsHeld();
bool HasFreeCount();
/// Tickets that he hasn't looked at since the login.
bool HasNewTickets();

}
