/*
 * Answers four beast queries with PENDING() alone, reading neither the beast list nor the power
 * argument.
 */
#include "features/collections/BeastManager.h"

#include "core/Pending.h"

AttributeDic BeastManager::GetBeastAttrDic() { return PENDING(); }
Dict<int, Ptr<BeastInfo>> BeastManager::GetBeastSkillDic() { return PENDING(); }
int BeastManager::GetBeastPower(int) { return PENDING(); }
bool BeastManager::ShowBeastRedPoint() { return PENDING(); }
