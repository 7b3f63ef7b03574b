#pragma once

#include "core/AttributeDic.h"
#include "core/Manager.h"

#include <vector>

/// The hero's talents, clothes and titles.
class LeadManager : public SystemBasis<LeadManager> {
public:
    AttributeDic GetRoleAttributeDic();
    std::vector<int> GetRoleSkillList();
    int GetRolePower();
    bool RoleNotice();

    int talentStage = 0, talentStep = 0;
    std::vector<int> clothesList; // owned
    int currentClothesId = 0;
    int currentTitleId = 0;
    bool onekeyUnload = false; // the melee can be fought at one touch
};
