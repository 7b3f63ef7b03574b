#include "core/Neighbours.h"

#include "battle/GameType.h"
#include "core/Conditions.h"
#include "core/Pending.h"
#include "core/StageRecords.h"
#include "tables/BookTables.h"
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

Maybe<const DataMainActivity> GetCurData(int) { return PENDING(); }
DateTime GetEventStartTime(const DataMainActivity&) { return PENDING(); }
DateTime GetCurEventStartTime(int) { return PENDING(); }
bool IsUnLock(int) { return PENDING(); }
Maybe<const DataItem> GetDataByItemTypeAndItemId(int type, int itemId)
{
    return TableItem::Instance().First(
        [=](const DataItem& row) { return row.itemtype == type && row.itemId == itemId; });
}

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

float GetStarFactor(int quality, int level)
{
    using Row = DataMagicStoneLevel;
    static constexpr float Row::*kRates[] = { &Row::R_Rate, &Row::SR_Rate, &Row::SSR_Rate, &Row::XR_Rate,
        &Row::XRPlus_Rate, &Row::XXR_Rate, &Row::XXRPlus_Rate }; // for the qualities from 3 on
    const auto row = TableMagicStoneLevel::Instance().GetData(level);
    const auto place = static_cast<size_t>(quality - 3);
    return row && place < std::size(kRates) ? (*row).*kRates[place] : std::numeric_limits<float>::max();
}

Maybe<const DataUnitExtraAbility_Link> GetCurLinkData(int type, const std::vector<int>& levels)
{
    int lowest = std::numeric_limits<int>::max();
    for (const int id : levels) {
        const auto row = TableUnitExtraAbility_Level::Instance().GetData(id);
        lowest = id < 1 ? std::min(lowest, 0) : row ? std::min(lowest, row->Level) : lowest;
    }
    Maybe<const DataUnitExtraAbility_Link> reached;
    for (const auto& row : TableUnitExtraAbility_Link::Instance().Values()) {
        if (row.Type == type && row.LevelRequest <= lowest && lowest != std::numeric_limits<int>::max()) {
            reached = row;
        }
    }
    return reached;
}

float GetLinkAttrValue(int type, int typeId, const DataUnitExtraAbility_Link& data)
{
    const auto animal = type == 1 ? TableAnimals::Instance().GetData(typeId) : nullptr;
    const auto board = type == 2 ? TableBoards::Instance().GetData(typeId) : nullptr;
    const int quality = animal ? animal->quality : board ? board->quality : 0;
    return quality == 4 ? data.SRAdd : quality == 5 ? data.SSRAdd : quality == 6 ? data.XRAdd : 0;
}

Maybe<const DataTreasureLevel> GetDataByLevel(int typeID, int level)
{
    return TableTreasureLevel::Instance().First(
        [=](const DataTreasureLevel& row) { return row.typeId == typeID && row.level == level; });
}

Maybe<const DataTreasureStar> GetDataByStar(int typeID, int star)
{
    return TableTreasureStar::Instance().First(
        [=](const DataTreasureStar& row) { return row.typeId == typeID && row.star == star; });
}

int GetMinSkillLevel(int) { return PENDING(); }

Maybe<const DataMajorPower> GetMajorByLevel(int id, int level)
{
    return TableMajorPower::Instance().GetData(id * 1000 + level);
}

std::vector<const DataBookPowerAward*> getDataByTypeId(int typeId, const std::vector<std::string>& group)
{
    return TableBookPowerAward::Instance().Where(
        [&](const DataBookPowerAward& row) { return row.TypeId == typeId && CondtionSystem::Check(row.Group, group); });
}

std::string GetGameVersion() { return PENDING(); }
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

GameType CurrentGameType() { return PENDING(); }
bool ShowsLuckyAwardApart() { return PENDING(); }
void SetTianYunAward(int, int) { PENDING(); }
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
