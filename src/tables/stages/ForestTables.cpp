/*
 * Looks up rows of the forest event tables by type id and group. Each query compares the type id
 * and then passes the row's groups and the caller's to CondtionSystem::Check(). Some give one
 * match and others a list; the store's tab filter and tab summary both build on its query by type
 * and group.
 */
#include "tables/stages/ForestTables.h"
#include "core/Conditions.h"
#include "core/Manager.h"

TableEvent17ForestMora& TableEvent17ForestMora::Instance() { return Singleton<TableEvent17ForestMora>::Instance(); }

TableEvent17ForestProbability& TableEvent17ForestProbability::Instance()
{
    return Singleton<TableEvent17ForestProbability>::Instance();
}

TableEvent17ForestQA& TableEvent17ForestQA::Instance() { return Singleton<TableEvent17ForestQA>::Instance(); }

TableEvent17_ForestSeed& TableEvent17_ForestSeed::Instance() { return Singleton<TableEvent17_ForestSeed>::Instance(); }

TableEvent17_ForestStore& TableEvent17_ForestStore::Instance()
{
    return Singleton<TableEvent17_ForestStore>::Instance();
}

Maybe<const DataEvent17ForestMora> TableEvent17ForestMora::getConfig(int typeId, const Strings& Group) const
{
    // Capturing by reference spares the copy of the Group list that [=] would make.
    return First([&](const DataEvent17ForestMora& row) {
        return row.TypeId == typeId && CondtionSystem::Check(row.Group, Group);
    });
}

std::vector<const DataEvent17ForestQA*> TableEvent17ForestQA::GetConfig(int TypeId, const Strings& Group) const
{
    return Where([&](const DataEvent17ForestQA& row) {
        // The id is compared first, so the group check runs only for rows of the right type.
        return row.TypeId == TypeId && CondtionSystem::Check(row.Group, Group);
    });
}

Maybe<const DataEvent17ForestProbability> TableEvent17ForestProbability::GetConfig(
    int AwardType, int TypeId, const Strings& Group) const
{
    return First([&](const DataEvent17ForestProbability& row) {
        return row.TypeId == TypeId && row.AwardType == AwardType && CondtionSystem::Check(row.Group, Group);
    });
}

std::vector<const DataEvent17_ForestStore*> TableEvent17_ForestStore::getListByType(
    int type, int TypeId, const Strings& Group) const
{
    auto goods = getListByType(TypeId, Group);
    // Only the local list of pointers shrinks; the table's rows stay, and the remaining goods keep
    // their order.
    std::erase_if(goods, [=](const DataEvent17_ForestStore* row) { return row->Top != type; });
    return goods;
}

std::vector<const DataEvent17_ForestStore*> TableEvent17_ForestStore::getListByType(
    int TypeId, const Strings& Group) const
{
    return Where([&](const DataEvent17_ForestStore& row) {
        return row.TypeId == TypeId && CondtionSystem::Check(row.Group, Group);
    });
}

Dict<int, int> TableEvent17_ForestStore::GetTabs(int TypeId, const Strings& Group) const
{
    Dict<int, int> tabs;
    for (const DataEvent17_ForestStore* row : getListByType(TypeId, Group)) {
        // The first row of a tab decides its name: rows with Top 1, 1, 2 and TopName 50, 51, 60
        // give 1 → 50 and 2 → 60.
        if (!tabs.Contains(row->Top)) {
            tabs.Set(row->Top, row->TopName);
        }
    }
    return tabs;
}
