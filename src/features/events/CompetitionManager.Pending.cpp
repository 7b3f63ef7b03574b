/*
 * Defines the manager's score award check, which returns what PENDING() yields.
 */
#include "features/events/CompetitionManager.h"

#include "core/Pending.h"

bool CompetitionManager::IsCanGetScoreAward() { return PENDING(); }
