/*
 * Provides the instances of the world boss tables and finds which damage mark the leading player
 * has reached. The marks are also kept as a plain list of numbers, built once the table is
 * initialized, for the search by index.
 */
#include "tables/modes/WorldBossTables.h"
#include "core/Manager.h"
#include "services/StandardAssisstant.h"

TablePVBossTable_BattleReward& TablePVBossTable_BattleReward::Instance()
{
    return Singleton<TablePVBossTable_BattleReward>::Instance();
}

TablePVBossTable_BattleRewardMultiServer& TablePVBossTable_BattleRewardMultiServer::Instance()
{
    return Singleton<TablePVBossTable_BattleRewardMultiServer>::Instance();
}

TableWorldBossStage& TableWorldBossStage::Instance() { return Singleton<TableWorldBossStage>::Instance(); }

TablePVBossTable_LeaderEffect& TablePVBossTable_LeaderEffect::Instance()
{
    return Singleton<TablePVBossTable_LeaderEffect>::Instance();
}

TablePVBossTable_RewardForGuild& TablePVBossTable_RewardForGuild::Instance()
{
    return Singleton<TablePVBossTable_RewardForGuild>::Instance();
}

TablePVBossTable_RewardForGuildMultiServer& TablePVBossTable_RewardForGuildMultiServer::Instance()
{
    return Singleton<TablePVBossTable_RewardForGuildMultiServer>::Instance();
}

TablePVBossTable_RewardForPerson& TablePVBossTable_RewardForPerson::Instance()
{
    return Singleton<TablePVBossTable_RewardForPerson>::Instance();
}

TablePVBossTable_RewardForPersonMultiServer& TablePVBossTable_RewardForPersonMultiServer::Instance()
{
    return Singleton<TablePVBossTable_RewardForPersonMultiServer>::Instance();
}

void TablePVBossTable_LeaderEffect::OnInitialized()
{
    // Cleared first so that a repeated initialization doesn't double the marks. The list follows
    // the order of Values(), which makes an index in it the index of the row too.
    _needDamageList.clear();
    for (const DataPVBossTable_LeaderEffect& row : Values()) {
        _needDamageList.push_back(row.Need);
    }
}

Maybe<const DataPVBossTable_LeaderEffect> TablePVBossTable_LeaderEffect::GetConfigByHurt(int hurt) const
{
    // The comparison is strict: with marks at 100, 200 and 300, a damage of 200 gives the row of
    // 100, and 201 gives the row of 200. Taking the last hit yields the highest mark only while
    // Need rises with the rows.
    const auto passed = Where([=](const DataPVBossTable_LeaderEffect& row) { return row.Need < hurt; });
    // back() on an empty list is undefined, so damage that passes no mark gives null.
    return passed.empty() ? nullptr : passed.back();
}

bool TablePVBossTable_LeaderEffect::TrySearchIndex(int num, int& index) const
{
    return StandardAssisstant::SearchIndex(_needDamageList, num, index);
}
