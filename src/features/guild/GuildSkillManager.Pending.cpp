/*
 * Defines three queries on guild skills, each handing on what PENDING() yields.
 */
#include "features/guild/GuildSkillManager.h"

#include "core/Pending.h"

AttributeDic GuildSkillManager::GuildSkillAttributeDic() { return PENDING(); }
float GuildSkillManager::GetGuildSkillAttribute(int) { return PENDING(); }
bool GuildSkillManager::IsCanMoneyStudy() { return PENDING(); }
