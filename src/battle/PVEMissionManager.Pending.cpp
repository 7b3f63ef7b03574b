/*
 * Holds the body of CheckStageMission, which consists of one PENDING() call.
 */
#include "battle/PVEMissionManager.h"

#include "core/Pending.h"

void PVEMissionManager::CheckStageMission(int) { PENDING(); }
