/*
 * Reaches the shared instances of the fund tables and holds the two look-ups that go by edition as
 * well as by number. One narrows the rows of a turn to an edition, the other adds up an edition's
 * awards.
 */
#include "tables/events/FundTables.h"
#include "core/Manager.h"

TableGrowFund& TableGrowFund::Instance() { return Singleton<TableGrowFund>::Instance(); }

TableLevelFund& TableLevelFund::Instance() { return Singleton<TableLevelFund>::Instance(); }

TableRankFund& TableRankFund::Instance() { return Singleton<TableRankFund>::Instance(); }

TableTowerFund& TableTowerFund::Instance() { return Singleton<TableTowerFund>::Instance(); }

TableEvent15_MouthFund& TableEvent15_MouthFund::Instance() { return Singleton<TableEvent15_MouthFund>::Instance(); }

TableBeastFund& TableBeastFund::Instance() { return Singleton<TableBeastFund>::Instance(); }

std::vector<const DataBeastFund*> TableBeastFund::GetListByType(std::string_view group, int type) const
{
    // The qualifier is needed: the overload declared in this class hides the one-argument version.
    auto rows = FundTable::GetListByType(type);
    // The list is a copy, so erasing here leaves the grouped rows untouched.
    std::erase_if(rows, [=](const DataBeastFund* row) { return EditionOf(row->Group) != group; });
    return rows;
}

IntLists TableEvent15_MouthFund::GetListByType(std::string_view group, int fundType) const
{
    IntLists awards;
    for (const DataEvent15_MouthFund* row : GetListByGroup(group)) {
        if (row->FundType != fundType || row->Award.size() < 2) {
            continue;
        }
        // Each stored entry has two numbers, so award[0] exists. Awards {5, 10}, {5, 20} and {7,
        // 1} give {5, 30} and {7, 1}.
        const auto known = std::ranges::find(awards, row->Award[0], [](const Ints& award) { return award[0]; });
        if (known == awards.end()) {
            awards.push_back({ row->Award[0], row->Award[1] });
        } else {
            (*known)[1] += row->Award[1];
        }
    }
    return awards;
}
