/*
 * Looks up hero souls by level, by type and by the stage that holds their chip.
 */
#include "tables/collections/MajorPowerTables.h"
#include "core/Manager.h"
#include "util/LogManager.h"

TableMajorPower& TableMajorPower::Instance() { return Singleton<TableMajorPower>::Instance(); }

TableMajorPowerMain& TableMajorPowerMain::Instance() { return Singleton<TableMajorPowerMain>::Instance(); }

Maybe<const DataMajorPower> TableMajorPower::GetDataByLevel(int id, int level) const
{
    constexpr int kLevels = 1000;
    // Soul 12 at level 34 has the key 12034. Levels have to stay below 1000, or they run into the
    // keys of the next soul.
    const int key = id * kLevels + level;
    const auto row = GetData(static_cast<uint32_t>(key));
    if (!row) {
        // A missing row is only logged; the caller still gets the empty result and has to check
        // it.
        LogManager::LogError("TableMajorPower 不存在{0}", key);
    }
    return row;
}

int TableMajorPower::GetMaxLevelByType(int typeId) const
{
    // Takes the last matching row without comparing levels, so a type's rows have to stand in
    // ascending order of level.
    const auto rows = Where([=](const DataMajorPower& row) { return row.Type == typeId; });
    return rows.empty() ? 0 : rows.back()->Level;
}

Maybe<const DataMajorPowerMain> TableMajorPowerMain::GetDataByStageId(int stageId) const
{
    return First([=](const DataMajorPowerMain& row) { return std::ranges::count(row.From_Stage, stageId) > 0; });
}
