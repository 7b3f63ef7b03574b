#include "core/Neighbours.h"

#include "battle/GameManager.h"
#include "core/Conditions.h"
#include "core/Pending.h"
#include "core/StageRecords.h"
#include "tables/BookTables.h"
#include "tables/GradeTables.h"
#include "tables/MajorPowerTables.h"
#include "tables/StageTables.h"

namespace Neighbours {

Maybe<const DataMainActivity> GetCurData(int) { return PENDING(); }
DateTime GetEventStartTime(const DataMainActivity&) { return PENDING(); }
DateTime GetCurEventStartTime(int) { return PENDING(); }
Maybe<const DataChampionConfig> GetGradeByScore(int score)
{
    return TableChampionConfig::Instance().First(
        [=](const DataChampionConfig& row) { return score < row.score_group_refer; });
}

std::vector<int> GetStagesByChapter(int chapter, int stageType)
{
    std::vector<int> ids;
    for (const DataStage& row : TableStage::Instance().Values()) {
        if (row.chapter == chapter && row.stageType == stageType) {
            ids.push_back(static_cast<int>(row.id));
        }
    }
    return ids;
}

Maybe<const DataMajorPower> GetMajorByLevel(int id, int level)
{
    return TableMajorPower::Instance().GetData(id * 1000 + level);
}

std::vector<const DataBookPowerAward*> getDataByTypeId(int typeId, const std::vector<std::string>& group)
{
    return TableBookPowerAward::Instance().Where(
        [&](const DataBookPowerAward& row) { return row.TypeId == typeId && CondtionSystem::Check(row.Group, group); });
}

bool GetIsAchievementFinish(int) { return PENDING(); }
bool GetCanAchievementGetAward(int) { return PENDING(); }
const Dict<int, Ptr<Badge>>& Badges()
{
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
    const Maybe<GameManager> battle = GameManager::Instance();
    return battle ? battle->GetAnimalRealIDs(isLeftTree) : std::vector<int>();
}
bool IsStarDivinationOpen() { return PENDING(); }
WorldTalkGroupType isGuildTalkMode()
{
    PENDING();
    return WorldTalkGroupType::Wolrd; // what the main screen shows at first
}
void ShowReward(const std::vector<PlayerData::RewardData>&) { PENDING(); }
void ShowFightPowerChange(int, int, bool) { PENDING(); }

}
