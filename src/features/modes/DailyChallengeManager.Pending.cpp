/*
 * Defines IsShowRedPoint, which hands back what PENDING() yields.
 */
#include "features/modes/DailyChallengeManager.h"

#include "core/Pending.h"

bool DailyChallengeManager::IsShowRedPoint() { return PENDING(); }
