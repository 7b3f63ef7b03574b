/*
 * Routes five mission methods to PENDING(). None uses its arguments or looks at the mission lists.
 */
#include "features/missions/MissionManager.h"

#include "core/Pending.h"

void MissionManager::UpdateDailyMission(int, int, int) { PENDING(); }
bool MissionManager::IsGetedLivenessById(int) { return PENDING(); }
bool MissionManager::IsCanGetMissoinAward() { return PENDING(); }
bool MissionManager::IsCanGetLivenessAward() { return PENDING(); }
bool MissionManager::IsCanGetMainMissionAward() { return PENDING(); }
