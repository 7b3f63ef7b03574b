#pragma once

#include "tables/events/CalendarTables.h"

#include <vector>

/// The tickets of the star wheel. They are earned with mission coins until Sunday and used on Monday.
namespace StarTickets {

bool IsStarMonday();
bool IsStarWeekend();
Maybe<const DataMainActivity> StarEventAt(DateTime time);
/// The wheel is there: on the event's weekend and on the Monday after it.
bool IsOpened();
/// The mission coins at which each ticket is earned.
std::vector<int> Thresholds();
/// The next one is earned and not yet taken.
bool CanGetTickets();

}
