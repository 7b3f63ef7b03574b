#include "util/GuildSkill.h"

#include "features/progress/GuildSkillManager.h"

namespace Util {

float GetGuildSkillAttribute(int skillType) { return GuildSkillManager::Instance().GetGuildSkillAttribute(skillType); }

}
