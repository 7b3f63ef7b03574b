/*
 * Hands the actor mission update to PENDING() without using its arguments.
 */
#include "features/missions/ActorMissionManager.h"

#include "core/Pending.h"

void ActorMissionManager::RequestActorMissionUpdate(int, int, int, int) { PENDING(); }
