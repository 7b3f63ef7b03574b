/*
 * Answers look-ups on five event tables and hands out the one reader object of each through
 * Singleton. Event 09 indexes its rewards by group once its rows are in. The look-ups on the chest
 * and mail tables filter the rows at each call: they compare a row's numbers first and then put
 * its Group and the caller's to CondtionSystem::Check.
 */
#include "tables/events/LimitedEventTables.h"
#include "core/Manager.h"
#include "tables/events/EventRows.h"

TableEvent09& TableEvent09::Instance() { return Singleton<TableEvent09>::Instance(); }

TableEvent12& TableEvent12::Instance() { return Singleton<TableEvent12>::Instance(); }

TableEvent16Chest& TableEvent16Chest::Instance() { return Singleton<TableEvent16Chest>::Instance(); }

TableEvent16Mail& TableEvent16Mail::Instance() { return Singleton<TableEvent16Mail>::Instance(); }

TableEvent19Exchange& TableEvent19Exchange::Instance() { return Singleton<TableEvent19Exchange>::Instance(); }

void TableEvent09::OnInitialized()
{
    // Without the clear, a second run would keep groups and ids that the rows no longer have.
    _rewards.Clear();
    for (const DataEvent09& row : Values()) {
        _rewards[row.Group].Set(row.ID, row.Rewards);
    }
}

Maybe<const DataEvent09> TableEvent09::GetHeroID(std::string_view group) const
{
    // A row whose HeroID doesn't parse as a number is passed over, so the match need not be the
    // first row of the group.
    return First([=](const DataEvent09& row) { return row.Group == group && ParseNumber<int32_t>(row.HeroID); });
}

std::vector<const DataEvent16Chest*> TableEvent16Chest::GetListByQuality(
    int quality, int TypeId, const Strings& Group) const
{
    return Where([&](const DataEvent16Chest& row) {
        return row.quality == quality && row.TypeId == TypeId && CondtionSystem::Check(row.Group, Group);
    });
}

Maybe<const DataEvent16Chest> TableEvent16Chest::GetListByDisplay(int chestType, int TypeId, const Strings& Group) const
{
    return First([&](const DataEvent16Chest& row) {
        return row.ChestType == chestType && row.TypeId == TypeId && CondtionSystem::Check(row.Group, Group);
    });
}

std::vector<int> TableEvent16Chest::GetChestTypeList(int typeId, const Strings& Group) const
{
    std::vector<int> types;
    for (const DataEvent16Chest& row : Values()) {
        // The kinds come out without repeats, in the order of their first matching row: rows of
        // kinds 2, 1, 2 give {2, 1}.
        if (row.TypeId == typeId && std::ranges::find(types, row.ChestType) == types.end()
            && CondtionSystem::Check(row.Group, Group)) {
            types.push_back(row.ChestType);
        }
    }
    return types;
}

std::vector<const DataEvent16Mail*> TableEvent16Mail::GetListByType(int TypeId, int subtype, const Strings& Group) const
{
    return Where([&](const DataEvent16Mail& row) {
        // The argument called subtype is held against Type, while TypeId is held against the
        // column of that name.
        return row.Type == subtype && row.TypeId == TypeId && CondtionSystem::Check(row.Group, Group);
    });
}

std::vector<const DataEvent19Exchange*> TableEvent19Exchange::GetListByTypeIdAndGroup(
    int typeId, const DataMainActivity& activity) const
{
    return RowsOfEvent(*this, typeId, activity);
}
