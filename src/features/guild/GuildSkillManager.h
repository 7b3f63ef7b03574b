#pragma once

#include "base/DateTime.h"
#include "core/PlayerManager.h"
#include "core/player/AttributeDic.h"

/// What the player has studied in the guild.
class GuildSkillManager : public PlayerManager<GuildSkillManager> {
public:
    bool IsCanMoneyStudy();
    AttributeDic GuildSkillAttributeDic();
    float GetGuildSkillAttribute(int skillType);

    int moneyStudyCount = 0; // 0: the server is to be asked once the time is up
    DateTime lastRecoverTime;
};
