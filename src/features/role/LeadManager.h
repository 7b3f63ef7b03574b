#pragma once

#include "base/DateTime.h"
#include "core/PlayerManager.h"
#include "core/player/AttributeDic.h"

#include <string>
#include <vector>

struct LeadTitleInfo {
    int id = 0;
    DateTime endTime;
};

/// The hero's talents, clothes and titles.
class LeadManager : public PlayerManager<LeadManager> {
public:
    /// 0 when there is no further step.
    int GetTalentNextCost() const;
    Maybe<const LeadTitleInfo> GetTitleInfo(int id) const;
    bool HasClothes(int id) const;

    /// All that is owned counts, worn or not.
    AttributeDic GetRoleAttributeDic(bool isAddTalent = true, bool isAddClothes = true, bool isAddTitle = true) const;
    /// Talent, clothes and these titles.
    AttributeDic GetRoleAttributeDic(const std::vector<LeadTitleInfo>& titleTempList) const;
    /// What talent, clothes, titles, treasures and their skills add to the current formation.
    int GetRolePower() const;

    /// The worn treasure skills. `isSendServer` first puts each on at the level that the player has.
    std::vector<int> GetRoleSkillList(bool isSendServer = false);
    /// What that would give.
    std::vector<int> UpgradedSkills() const;
    bool IsNeedChangeSkillList() const;
    int GetTreasureSkillUnlockCount() const;
    /// The player levels that open the slots, up to the first one that is still locked.
    std::vector<int> GetTreasureSkillUnlockList() const;
    /// As the server takes it: ",3,7".
    static std::string WearText(const std::vector<int>& skills);

    bool IsShowInfoRedpoint() const;
    bool IsShowTalentRedpoint() const;
    bool IsShowClothesRedpoint() const;
    bool IsShowTitleRedpoint() const { return !titleNewDic.Empty(); }

    int talentStage = 0, talentStep = 0;
    std::vector<int> clothesList; // owned
    int currentClothesId = 0;
    int currentTitleId = 0;
    bool onekeyUnload = false; // one-touch ways are open at every level
    int loginGetTitleId = 0; // won while the player was away, and not yet shown
    Dict<int, int> titleNewDic; // for each type a title that wasn't looked at
    std::vector<int> activeSkillList;
    std::vector<LeadTitleInfo> titleList;
};
