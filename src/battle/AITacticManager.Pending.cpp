/*
 * Defines AITacticManager::ResetAttacker with PENDING() as its only step.
 */
#include "battle/AITacticManager.h"

#include "core/Pending.h"

void AITacticManager::ResetAttacker() { PENDING(); }
