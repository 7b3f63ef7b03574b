#include "util/GuildSkill.h"

#include "core/Pending.h"

namespace Util {

float GetGuildSkillAttribute(int) { return PENDING(); }

}
