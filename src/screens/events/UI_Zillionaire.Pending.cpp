/*
 * Both static questions return PENDING(), without needing an open board.
 */
#include "screens/events/UI_Zillionaire.h"

#include "core/Pending.h"

bool UI_Zillionaire::IsShow() { return PENDING(); }
bool UI_Zillionaire::HasRedPoint() { return PENDING(); }
