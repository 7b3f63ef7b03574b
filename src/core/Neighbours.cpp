#include "core/Neighbours.h"

#include "battle/GameType.h"
#include "core/Pending.h"
#include "core/StageRecords.h"
#include "tables/GradeTables.h"
#include "tables/ItemTables.h"
#include "tables/MagicStoneTables.h"
#include "tables/MajorPowerTables.h"
#include "tables/StageTables.h"
#include "tables/TreasureTables.h"
#include "tables/UnitGroupTables.h"
#include "tables/UnitTables.h"

#include <limits>

namespace Neighbours {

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

void ChangeFormation(const std::array<std::string, 3>&, int, int) { PENDING(); }
void RequestUpdateRankShopID(const std::string&, bool) { PENDING(); }

bool ShowsLuckyAwardApart() { return PENDING(); }
std::vector<int> GetAnimalRealIDs(bool) { return PENDING(); }
bool IsStarDivinationOpen() { return PENDING(); }
WorldTalkGroupType isGuildTalkMode()
{
    PENDING();
    return WorldTalkGroupType::Wolrd; // what the main screen shows at first
}
void ShowReward(const std::vector<PlayerData::RewardData>&) { PENDING(); }
void ShowFightPowerChange(int, int, bool) { PENDING(); }

}
