/*
 * Passes the skill type to the guild skill manager and returns its answer unchanged.
 */
#include "util/GuildSkill.h"

#include "features/guild/GuildSkillManager.h"

namespace Util {

float GetGuildSkillAttribute(int skillType) { return GuildSkillManager::Instance().GetGuildSkillAttribute(skillType); }

}
