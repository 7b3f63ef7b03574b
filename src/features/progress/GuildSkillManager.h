#pragma once

#include "core/AttributeDic.h"
#include "core/Manager.h"

/// What the player has studied in the guild.
class GuildSkillManager : public SystemBasis<GuildSkillManager> {
public:
    AttributeDic GuildSkillAttributeDic();
    float GetGuildSkillAttribute(int skillType);
    bool IsGuildStudyDue(); // true once
};
