/*
 * Works out which bonuses a unit gets from partner groups and from the levels of its positions.
 * Group lookups turn a unit's type id into its item id through the animal or board table, then
 * read indexes built in OnInitialized. Link lookups reduce a list of level rows to the lowest
 * level and compare it with each link's LevelRequest. The row found that way can be passed to
 * GetLinkAttrValue, which picks the amount by the unit's quality.
 */
#include "tables/room/UnitGroupTables.h"
#include "core/Manager.h"
#include "tables/room/UnitTables.h"

TableUnitExtraAbility_Level& TableUnitExtraAbility_Level::Instance()
{
    return Singleton<TableUnitExtraAbility_Level>::Instance();
}

TableUnitExtraAbility_Link& TableUnitExtraAbility_Link::Instance()
{
    return Singleton<TableUnitExtraAbility_Link>::Instance();
}

TableUnitGroup& TableUnitGroup::Instance() { return Singleton<TableUnitGroup>::Instance(); }

namespace {

constexpr int kActor = 1, kBoard = 2;

int ItemIdOf(int typeID, bool isActor)
{
    // Animals and boards have separate tables, so the id alone doesn't tell which to ask. An id
    // without a row gives item id 0.
    const uint32_t id = static_cast<uint32_t>(typeID);
    const auto animal = isActor ? TableAnimals::Instance()[id] : nullptr;
    const auto board = isActor ? nullptr : TableBoards::Instance()[id];
    return animal ? animal->item_id : board ? board->item_id : 0;
}

/// Nothing when no position has a level row.
std::optional<int> LowestLevel(const Ints& levelArr)
{
    std::optional<int> lowest;
    for (const int32_t id : levelArr) {
        const auto row = TableUnitExtraAbility_Level::Instance()[static_cast<uint32_t>(id)];
        // One closed position settles the result at 0, whatever the others have. Ids of 1 or more
        // without a row are passed over: levels 3 and 5 plus an unknown id give 3.
        if (id < 1) {
            return 0;
        }
        if (row) {
            lowest = std::min(lowest.value_or(row->Level), row->Level);
        }
    }
    return lowest;
}

}

void TableUnitGroup::OnInitialized()
{
    _dic = GroupBy(&DataUnitGroup::ItemID);
    // _dic is replaced as a whole, but _affectDic is appended to, so it must be emptied first or a
    // second run would double its entries.
    _affectDic.Clear();
    for (const DataUnitGroup& row : Values()) {
        // A row is entered once under each partner listed, so "101,102" makes it reachable from
        // both items.
        for (const std::string& id : Text::Split(row.NeedItemIDString, ",", true)) {
            _affectDic[NumberOr(id)].push_back(&row);
        }
    }
}

std::vector<const DataUnitGroup*> TableUnitGroup::GetDataListByID(int typeID, bool isActor) const
{
    return _dic.Get(ItemIdOf(typeID, isActor));
}

std::vector<const DataUnitGroup*> TableUnitGroup::GetAffectDataListByID(int typeID, bool isActor) const
{
    return _affectDic.Get(ItemIdOf(typeID, isActor));
}

void TableUnitExtraAbility_Level::OnInitialized()
{
    actorDic.Clear();
    boardDic.Clear();
    // Rows of any type other than kActor land in boardDic. Within a position the rows keep the
    // table's order.
    for (const DataUnitExtraAbility_Level& row : Values()) {
        (row.Type == kActor ? actorDic : boardDic)[row.Pos].push_back(&row);
    }
}

Maybe<const DataUnitExtraAbility_Link> TableUnitExtraAbility_Link::GetCurLinkData(int type, const Ints& levelArr) const
{
    const std::optional<int> lowest = LowestLevel(levelArr);
    // The loop doesn't stop at a match, so the last fitting row wins and the rows of a type must
    // stand in rising LevelRequest. With requests of 5, 10 and 15 and a lowest level of 12, the
    // row for 10 remains.
    const DataUnitExtraAbility_Link* earned = nullptr;
    for (const DataUnitExtraAbility_Link& row : Values()) {
        if (lowest && row.Type == type && row.LevelRequest <= *lowest) {
            earned = &row;
        }
    }
    return earned;
}

Maybe<const DataUnitExtraAbility_Link> TableUnitExtraAbility_Link::GetNextLinkData(int type, const Ints& levelArr) const
{
    // Having no level rows counts as level 0 here, so the first link with a positive request comes
    // next, while GetCurLinkData returns nothing in that case.
    const int lowest = LowestLevel(levelArr).value_or(0);
    return First([=](const DataUnitExtraAbility_Link& row) { return row.Type == type && row.LevelRequest > lowest; });
}

float TableUnitExtraAbility_Link::GetLinkAttrValue(int type, int typeId, Maybe<const DataUnitExtraAbility_Link> data)
{
    const uint32_t id = static_cast<uint32_t>(typeId);
    const auto animal = type == kActor ? TableAnimals::Instance()[id] : nullptr;
    const auto board = type == kBoard ? TableBoards::Instance()[id] : nullptr;
    const int quality = animal ? animal->quality : board ? board->quality : 0;
    if (!data) {
        return 0;
    }
    // Other qualities, an unknown unit and a type that is neither actor nor board all give 0.
    return quality == 4 ? data->SRAdd : quality == 5 ? data->SSRAdd : quality == 6 ? data->XRAdd : 0;
}
