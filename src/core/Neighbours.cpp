/*
 * Answers what the player's model asks of other features. The calls end in PENDING and yield empty
 * values, except GetAnimalRealIDs, which asks the running battle.
 */
#include "core/Neighbours.h"

#include "battle/GameManager.h"
#include "core/Pending.h"
#include "core/StageRecords.h"

namespace Neighbours {

bool GetIsAchievementFinish(int) { return PENDING(); }
bool GetCanAchievementGetAward(int) { return PENDING(); }
const Dict<int, Ptr<Badge>>& Badges()
{
    // The caller gets a reference, so the empty dictionary has to outlive the call.
    static const Dict<int, Ptr<Badge>> none;
    PENDING();
    return none;
}
AttributeDic GetBadgeAttrDic(const std::vector<Ptr<NewActorData>>&) { return PENDING(); }
Dict<int, int> GetHonorAttributeDic() { return PENDING(); }
AttributeDic GetRoleAttributeDic() { return PENDING(); }
std::vector<int> GetRoleSkillList() { return PENDING(); }
AttributeDic GuildSkillAttributeDic() { return PENDING(); }
AttributeDic GetBeastAttrDic() { return PENDING(); }
Dict<int, Ptr<BeastInfo>> GetBeastSkillDic() { return PENDING(); }
BattleBonus GetBattleAddOrReduce(const FormationData&) { return PENDING(); }
bool IsHaveNewMsg(int) { return PENDING(); }
void AddRecentMan(int) { PENDING(); }
void OnEvent(std::string_view) { PENDING(); }
void SetSuperProperties(std::string_view, float) { PENDING(); }

std::vector<int> GetAnimalRealIDs(bool isLeftTree)
{
    // Instance() may give nothing here, unlike a Singleton's, so it is tested first; without a
    // battle the list is empty.
    const Maybe<GameManager> battle = GameManager::Instance();
    return battle ? battle->GetAnimalRealIDs(isLeftTree) : std::vector<int>();
}
bool IsStarDivinationOpen() { return PENDING(); }
void ShowReward(const std::vector<PlayerData::RewardData>&) { PENDING(); }

}
