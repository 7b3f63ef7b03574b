/*
 * Looks up books by item, type or progress, and event ranks and awards by type and group. Book
 * lookups go through the levels that were grouped by item when the table was initialized, so they
 * need that step first. Event lookups scan the rows and let CondtionSystem compare a row's groups
 * with those passed in.
 */
#include "tables/collections/BookTables.h"
#include "core/Conditions.h"
#include "core/Manager.h"

TableBookPoweRank& TableBookPoweRank::Instance() { return Singleton<TableBookPoweRank>::Instance(); }

TableBookPowerAward2& TableBookPowerAward2::Instance() { return Singleton<TableBookPowerAward2>::Instance(); }

TableBook& TableBook::Instance() { return Singleton<TableBook>::Instance(); }

TableBookTableScore& TableBookTableScore::Instance() { return Singleton<TableBookTableScore>::Instance(); }

TableBookPowerRank& TableBookPowerRank::Instance() { return Singleton<TableBookPowerRank>::Instance(); }

TableBookPowerAward& TableBookPowerAward::Instance() { return Singleton<TableBookPowerAward>::Instance(); }

std::vector<const DataBook*> TableBook::GetListByType(int type) const
{
    std::vector<const DataBook*> books;
    for (const auto& [item, levels] : _dic) {
        // The first level speaks for the whole book, so its levels are expected to share one type.
        if (levels[0]->type == type) {
            books.push_back(levels[0]);
        }
    }
    return books;
}

int TableBook::GetCanMaxLevel(int itemID, int nValue) const
{
    int level = 0;
    for (const DataBook* row : _dic.Get(itemID)) {
        // Stopping here relies on needParam rising with the level. With 10, 20 and 30, a value of
        // 25 gives level 2, exactly 20 also gives 2, and 9 gives 0.
        if (row->needParam > nValue) {
            break;
        }
        level = row->level;
    }
    return level;
}

int TableBook::GetHonorTypeByItemID(int itemID) const
{
    const auto first = GetDataByItemIdAndHonorLevel(itemID, 1);
    return first ? first->type : 0;
}

Maybe<const DataBook> TableBook::GetDataByItemIdAndHonorLevel(int itemId, int honorLevel) const
{
    const std::vector<const DataBook*> levels = _dic.Get(itemId);
    // The level is used as a position, so level 3 is the third row whatever its level field says;
    // the rows must be in order and without gaps. Levels outside the range give null.
    return honorLevel > 0 && honorLevel <= static_cast<int>(levels.size()) ? levels[honorLevel - 1] : nullptr;
}

Maybe<const DataBookPowerRank> TableBookPowerRank::GetDataByTypeId(int typeId, const Strings& Group) const
{
    // If several rows match, the first in the table wins, whatever its rank.
    return First(
        [&](const DataBookPowerRank& row) { return row.TypeId == typeId && CondtionSystem::Check(row.Group, Group); });
}

Maybe<const DataBookPowerRank> TableBookPowerRank::GetDataByTypeId(int typeId, const Strings& Group, int rank) const
{
    return First([&](const DataBookPowerRank& row) {
        return row.TypeId == typeId && row.Rank == rank && CondtionSystem::Check(row.Group, Group);
    });
}

std::vector<const DataBookPowerRank*> TableBookPowerRank::GetListByTypeId(int typeId, const Strings& Group) const
{
    return Where(
        [&](const DataBookPowerRank& row) { return row.TypeId == typeId && CondtionSystem::Check(row.Group, Group); });
}

std::vector<const DataBookPowerAward*> TableBookPowerAward::getDataByTypeId(int typeId, const Strings& Group) const
{
    return Where(
        [&](const DataBookPowerAward& row) { return row.TypeId == typeId && CondtionSystem::Check(row.Group, Group); });
}
