/*
 * Gives GetTreasurePower and bNotice bodies that return what PENDING() yields.
 */
#include "screens/role/DisplayRoleTreasure.h"

#include "core/Pending.h"

int DisplayRoleTreasure::GetTreasurePower(int) { return PENDING(); }
bool DisplayRoleTreasure::bNotice() { return PENDING(); }
