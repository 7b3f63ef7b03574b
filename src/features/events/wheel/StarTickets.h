#pragma once

#include <vector>

/// The tickets of the star wheel. They are earned with mission coins until Sunday and used on Monday.
namespace StarTickets {

bool IsStarMonday();
/// The mission coins at which each ticket is earned.
std::vector<int> Thresholds();
/// The next one is earned and not yet taken.
bool CanGetTickets();

}
