#pragma once

#include "base/DateTime.h"
#include "core/PlayerManager.h"
#include "core/player/AttributeDic.h"

#include <vector>

struct LeadTitleInfo {
    int id = 0;
    DateTime endTime;
};

/// The hero's talents, clothes and titles.
class LeadManager : public PlayerManager<LeadManager> {
public:
    AttributeDic GetRoleAttributeDic();
    std::vector<int> GetRoleSkillList();
    int GetRolePower();
    bool IsShowInfoRedpoint();
    bool IsShowTalentRedpoint();
    bool IsShowClothesRedpoint();
    bool IsShowTitleRedpoint();

    int talentStage = 0, talentStep = 0;
    std::vector<int> clothesList; // owned
    int currentClothesId = 0;
    int currentTitleId = 0;
    bool onekeyUnload = false; // the melee can be fought at one touch
    int loginGetTitleId = 0; // won while the player was away, and not yet shown
    Dict<int, int> titleNewDic; // for each type a title that wasn't looked at
    std::vector<int> activeSkillList;
    std::vector<LeadTitleInfo> titleList;
};
