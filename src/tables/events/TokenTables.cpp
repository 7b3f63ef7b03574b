/*
 * Turns the reward texts of token levels into item lists, returns the missions of a week in id
 * order, and hands out seven table readers through Singleton. The reward path crosses two tables
 * and the user's state: a number in a level's text is looked up in TableTokenLevelRewardCycle
 * under the CurrentCycle of UserTokenManager.
 */
#include "tables/events/TokenTables.h"
#include "core/Manager.h"
#include "features/events/UserTokenManager.h"
#include "util/text/TableText.h"

TableTokenLevelReward& TableTokenLevelReward::Instance() { return Singleton<TableTokenLevelReward>::Instance(); }

TableTokenLevelRewardCycle& TableTokenLevelRewardCycle::Instance()
{
    return Singleton<TableTokenLevelRewardCycle>::Instance();
}

TableUserTokenWeeklyMission& TableUserTokenWeeklyMission::Instance()
{
    return Singleton<TableUserTokenWeeklyMission>::Instance();
}

TableUserTokenUltimateMission& TableUserTokenUltimateMission::Instance()
{
    return Singleton<TableUserTokenUltimateMission>::Instance();
}

TableUserTokenDailyObject& TableUserTokenDailyObject::Instance()
{
    return Singleton<TableUserTokenDailyObject>::Instance();
}

TableJadeToken& TableJadeToken::Instance() { return Singleton<TableJadeToken>::Instance(); }

TableSoulToken& TableSoulToken::Instance() { return Singleton<TableSoulToken>::Instance(); }

IntLists TableTokenLevelReward::GetRewardListByCycleId(std::string_view awardStr)
{
    if (awardStr.empty()) {
        return {};
    }
    const auto id = ParseNumber<int32_t>(awardStr);
    // Text that is not a number spells out the items itself and needs no table.
    if (!id) {
        return Util::GetArticle_Int_List(awardStr);
    }
    const int cycle = UserTokenManager::Instance().CurrentCycle;
    // Both columns have to match: text "7" with CurrentCycle 3 needs the row with correspondId 7
    // and cycle 3. The same text can thus give another reward once CurrentCycle changes.
    const auto reward = TableTokenLevelRewardCycle::Instance().First(
        [&](const DataTokenLevelRewardCycle& row) { return row.correspondId == *id && row.cycle == cycle; });
    // A number with no row for the current cycle gives an empty list, just as an empty text does,
    // so the caller can't tell the two apart.
    return reward ? reward->Reward : IntLists();
}

std::vector<const DataUserTokenWeeklyMission*> TableUserTokenWeeklyMission::GetMissionsByWeek(int week) const
{
    auto missions = Where([=](const DataUserTokenWeeklyMission& row) { return row.Week == week; });
    // Sorts only the pointers in this result; the rows of the table stay where they are. The empty
    // braces stand for the default ascending comparison.
    std::ranges::sort(missions, {}, &DataUserTokenWeeklyMission::ID);
    return missions;
}
