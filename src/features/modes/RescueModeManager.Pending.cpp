/*
 * Defines five rescue mode queries, from the formation to the click check, each returning what
 * PENDING() yields.
 */
#include "features/modes/RescueModeManager.h"

#include "core/Pending.h"

Ptr<FormationData> RescueModeManager::GetRescueFormation() { return PENDING(); }
bool RescueModeManager::IsHurtTempActor(int, int, int) { return PENDING(); }
bool RescueModeManager::isNotCanChallenge() { return PENDING(); }
bool RescueModeManager::IsCanGetBossAward() { return PENDING(); }
bool RescueModeManager::IsClickRescueMode() { return PENDING(); }
