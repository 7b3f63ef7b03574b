/*
 * Answers the query with PENDING() converted to bool, without reading the manager's state.
 */
#include "features/events/WishManager.h"

#include "core/Pending.h"

bool WishManager::EnablePickUpRewards() { return PENDING(); }
