/*
 * The health log's entry point consists of the `PENDING` macro alone.
 */
#include "features/social/FriendVisitManager.h"

#include "core/Pending.h"

void FriendVisitManager::AddPetHealthLog(const std::vector<ActionResult>&) { PENDING(); }
