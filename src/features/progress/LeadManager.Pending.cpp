/*
 * The four getters all return what PENDING() gives them, without touching the manager's fields.
 */
#include "features/progress/LeadManager.h"

#include "core/Pending.h"

AttributeDic LeadManager::GetRoleAttributeDic() { return PENDING(); }
std::vector<int> LeadManager::GetRoleSkillList() { return PENDING(); }
int LeadManager::GetRolePower() { return PENDING(); }
bool LeadManager::RoleNotice() { return PENDING(); }
