/*
 * Finds the star rows of a hero by translating the hero's id into an item id and reading the group
 * stored under it. The item table must be initialized first, because the translation uses its
 * index by type.
 */
#include "tables/room/HeroTables.h"
#include "core/Manager.h"
#include "tables/room/ItemTables.h"

TableHeroBuffValue& TableHeroBuffValue::Instance() { return Singleton<TableHeroBuffValue>::Instance(); }

TableHeroRateNew& TableHeroRateNew::Instance() { return Singleton<TableHeroRateNew>::Instance(); }

TableHeroRate& TableHeroRate::Instance() { return Singleton<TableHeroRate>::Instance(); }

TableHeroStarInfo& TableHeroStarInfo::Instance() { return Singleton<TableHeroStarInfo>::Instance(); }

TableHeroStarSkill& TableHeroStarSkill::Instance() { return Singleton<TableHeroStarSkill>::Instance(); }

std::vector<const DataHeroStarInfo*> TableHeroStarInfo::GetDataListByTypeId(bool isActor, int heroId) const
{
    constexpr int kAnimalItem = 2, kBoardItem = 3;
    // Heroes are told apart by kind as well as id, so an actor and a board may share a heroId.
    const auto item = TableItem::Instance().GetDataByItemTypeAndItemId(isActor ? kAnimalItem : kBoardItem, heroId);
    return item ? starInfoDic.Get(static_cast<int32_t>(item->id)) : std::vector<const DataHeroStarInfo*>();
}

std::vector<const DataHeroStarInfo*> TableHeroStarInfo::GetDataListByStar(bool isActor, int heroId, int star) const
{
    std::vector<const DataHeroStarInfo*> rows = GetDataListByTypeId(isActor, heroId);
    // Filters the list returned to this call; starInfoDic keeps its rows.
    std::erase_if(rows, [=](const DataHeroStarInfo* row) { return row->star != star; });
    return rows;
}
