/*
 * The seven LeadManager methods here, from attributes and skills to the red points, each consist
 * of a single PENDING() call.
 */
#include "features/role/LeadManager.h"

#include "core/Pending.h"

AttributeDic LeadManager::GetRoleAttributeDic() { return PENDING(); }
std::vector<int> LeadManager::GetRoleSkillList() { return PENDING(); }
int LeadManager::GetRolePower() { return PENDING(); }
bool LeadManager::IsShowInfoRedpoint() { return PENDING(); }
bool LeadManager::IsShowTalentRedpoint() { return PENDING(); }
bool LeadManager::IsShowClothesRedpoint() { return PENDING(); }
bool LeadManager::IsShowTitleRedpoint() { return PENDING(); }
