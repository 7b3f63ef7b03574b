#pragma once

#include "base/DateTime.h"
#include "core/EventParam.h"
#include "core/PlayerManager.h"
#include "core/player/AttributeDic.h"

class DataGuildSkill;

struct GuildSkillInfo {
    Maybe<const DataGuildSkill> GuildSkillData() const;

    int skillId = 0; // the row of the level reached
    int skillPropress = 0; // over all levels
};

/// `EID_UpdateGuildSkillStudyMultiple`.
struct EventStudyMultiple : EventParam {
    int multiple = 0; // the study has counted so many times
};

/// What the player has studied in the guild.
class GuildSkillManager : public PlayerManager<GuildSkillManager> {
public:
    /// The value of a studied skill; 0 for any other.
    float GetGuildSkillAttribute(int skillType);
    /// Empty outside a guild.
    AttributeDic GuildSkillAttributeDic();
    /// 0 for a skill that raises none.
    static int GetAttributeBySkillType(int type);
    /// "5%" or "12".
    static std::string GetValueByType(int type, float value);
    /// Whether the skills before it are far enough; `showText` tells the player which aren't.
    bool IsCanStudy(int skillId, bool showText);
    /// All studies for gold have come back, and there is one to make.
    bool IsCanMoneyStudy();

    // after a change of `skillInfoList`
    void UpdateSkillInfoDic();
    void UpdateSkillAttributeDic();

    std::vector<GuildSkillInfo> skillInfoList;
    Dict<int, GuildSkillInfo> skillInfoDic; // every place of the tree, studied or not
    AttributeDic skillAttributeDic;
    int diamondStudyCount = 0; // made today
    int moneyStudyCount = 0; // 0: the server is to be asked once the time is up
    DateTime lastRecoverTime;
};
