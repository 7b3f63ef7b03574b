/*
 * Defines the queries on the week, the teams and the formations, along with the resending of
 * formations, as single calls to PENDING(). No body reads an argument or a field of the season.
 */
#include "features/guild/GVGManager.h"

#include "core/Pending.h"

DateTime GVGManager::GetFirstMatchTime() { return PENDING(); }
int GVGManager::GetHangupTeamTime() { return PENDING(); }
GVGManager::BattleBonus GVGManager::GetBattleAddOrReduce(const FormationData&) { return PENDING(); }
float GVGManager::GetInhibitValue(const FormationData&, int) { return PENDING(); }
void GVGManager::CheckAndSendNewFormation() { PENDING(); }
DateTime GVGManager::GetUnlockTime() { return PENDING(); }
GVGState GVGManager::GetGVGState() { return PENDING(); }
bool GVGManager::Notice() { return PENDING(); }
bool GVGManager::BHaveFullTeam() { return PENDING(); }
bool GVGManager::BMyTeamOnSafeOrBegin() { return PENDING(); }
