#include "features/modes/RescueModeManager.h"

#include "core/Pending.h"

Ptr<FormationData> RescueModeManager::GetRescueFormation() { return PENDING(); }
bool RescueModeManager::IsHurtTempActor(int, int, int) { return PENDING(); }
std::string RescueModeManager::RescueSpoils() { return PENDING(); }
void RescueModeManager::AddRescueResult(ActionParam&) { PENDING(); }
