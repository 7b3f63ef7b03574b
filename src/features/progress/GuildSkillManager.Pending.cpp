/*
 * Each method returns the result of PENDING() and reads no state.
 */
#include "features/progress/GuildSkillManager.h"

#include "core/Pending.h"

AttributeDic GuildSkillManager::GuildSkillAttributeDic() { return PENDING(); }
bool GuildSkillManager::IsGuildStudyDue() { return PENDING(); }
