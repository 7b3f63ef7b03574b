/*
 * Answers the bag's red point with whatever `PENDING()` returns.
 */
#include "screens/items/UI_Bag.h"

#include "core/Pending.h"

bool UI_Bag::HasRedPoint() { return PENDING(); }
