#include "features/missions/MissionManager.h"

#include "core/Pending.h"

void MissionManager::UpdateDailyMission(int, int, int) { PENDING(); }
bool MissionManager::IsGetedLivenessById(int) { return PENDING(); }
