/*
 * Prepares mission rows after reading: money amounts are multiplied by MONEY_RATE, and active
 * achievements are grouped by type. Code that reads the rows later therefore sees scaled amounts.
 */
#include "tables/missions/MissionTables.h"
#include "core/Manager.h"
#include "settings/GameDefines.h"

TableAchieveExp& TableAchieveExp::Instance() { return Singleton<TableAchieveExp>::Instance(); }

TableAchievement& TableAchievement::Instance() { return Singleton<TableAchievement>::Instance(); }

TableLiveness& TableLiveness::Instance() { return Singleton<TableLiveness>::Instance(); }

TableMissionNew& TableMissionNew::Instance() { return Singleton<TableMissionNew>::Instance(); }

TableMissionMain& TableMissionMain::Instance() { return Singleton<TableMissionMain>::Instance(); }

TableRefreshMission& TableRefreshMission::Instance() { return Singleton<TableRefreshMission>::Instance(); }

TableMission& TableMission::Instance() { return Singleton<TableMission>::Instance(); }

void DataAchievement::OnReaded()
{
    constexpr int32_t kMoneyCollected = 8;
    // Other types count something other than money, so their numbers stay as read.
    if (analysis_type == kMoneyCollected) {
        analysis_count *= GameDefines::MONEY_RATE;
    }
}

void DataMissionNew::OnReaded()
{
    constexpr int kMoneySpent = 31;
    CheckAwardString(award);
    // Count gives 0 when the second list is missing or empty, so this test also ensures that
    // paramList[1][0] exists.
    if (MissionParam::Kind(paramList) == kMoneySpent && MissionParam::Count(paramList) != 0) {
        paramList[1][0] *= GameDefines::MONEY_RATE;
    }
}

void DataRefreshMission::OnReaded() { cost *= GameDefines::MONEY_RATE; }

void TableAchievement::OnInitialized()
{
    _dic.Clear();
    for (const DataAchievement& row : Values()) {
        if (row.isActive > 0) {
            // Stores the address of the table's own row, so the groups must be cleared and rebuilt
            // when the rows change.
            _dic[row.type].push_back(&row);
        }
    }
    for (auto& [type, rows] : _dic) {
        // Sorting here frees readers of the groups from depending on the row order in the table.
        std::ranges::sort(rows, {}, &DataAchievement::id);
    }
}

int TableLiveness::GetMaxLiveness() const
{
    // Starting at 0 makes an empty table give 0.
    int most = 0;
    for (const DataLiveness& row : Values()) {
        most = std::max(most, row.liveness);
    }
    return most;
}
