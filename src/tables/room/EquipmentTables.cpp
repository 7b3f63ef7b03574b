/*
 * Answers lookups over the equipment, suit, attribute, piece and gem tables. Each Instance() goes
 * through Singleton, so callers share one reader per table. Equipment questions start from an item
 * id: TableItem supplies the type and the inner id, and GetDataByTableItem_Id turns that into an
 * equipment row, which IsActorEquip then tests. The other lookups scan their own rows by a
 * condition or fetch one by id, and a missing row gives an empty result or 0.
 */
#include "tables/room/EquipmentTables.h"
#include "core/Manager.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/ItemTables.h"

TableEquipment& TableEquipment::Instance() { return Singleton<TableEquipment>::Instance(); }

TableEquipSuit& TableEquipSuit::Instance() { return Singleton<TableEquipSuit>::Instance(); }

TableAttribute& TableAttribute::Instance() { return Singleton<TableAttribute>::Instance(); }

TableEquipPiece& TableEquipPiece::Instance() { return Singleton<TableEquipPiece>::Instance(); }

TableGemCombination& TableGemCombination::Instance() { return Singleton<TableGemCombination>::Instance(); }

TableGemProperty& TableGemProperty::Instance() { return Singleton<TableGemProperty>::Instance(); }

Maybe<const DataEquipment> TableEquipment::GetDataByTableItem_Id(int itemId) const
{
    // An item id is not an equipment id: the item row carries the equipment's id in itemId, valid
    // as such only when itemtype says equipment.
    const auto item = TableItem::Instance()[static_cast<uint32_t>(itemId)];
    return item && item->itemtype == GameDefines::DataEquipType ? GetData(static_cast<uint32_t>(item->itemId))
                                                                : nullptr;
}

bool TableEquipment::IsActorEquip(int itemId) const
{
    // Parts 0 to 4 belong to actors, 5 and up to boards.
    constexpr int kFirstBoardPart = 5;
    const auto row = GetDataByTableItem_Id(itemId);
    return row && row->type < kFirstBoardPart;
}

Maybe<const DataEquipment> TableEquipment::GetMaxQualityEquip(int level, int quality, int part) const
{
    // All three values must match exactly; the first matching row wins.
    return First(
        [=](const DataEquipment& row) { return row.level == level && row.quality == quality && row.type == part; });
}

Maybe<const DataAttribute> TableAttribute::GetDataByRelevanceId(int id) const
{
    return First([=](const DataAttribute& row) { return row.relevanceId == id; });
}

std::vector<const DataAttribute*> TableAttribute::GetAttrListByType(
    bool isActor, int type, const Dict<int, float>& haveDic) const
{
    std::vector<const DataAttribute*> rows = Where([&](const DataAttribute& row) {
        // A hidden attribute still appears if haveDic has its id, whatever the value.
        return row.typeId == type && (row.isShow || haveDic.Contains(static_cast<int>(row.id)))
            && (row.fromType == 0 || row.fromType == (isActor ? 1 : 2));
    });
    // Stable, so rows with equal sortIndex keep the order Where gave them.
    std::ranges::stable_sort(rows, {}, &DataAttribute::sortIndex);
    return rows;
}

void DataEquipSuit::OnReaded()
{
    // Flattens the nested lists: [[1, 2], [2, 3]] becomes {1, 2, 3}.
    for (const Ints& ids : suitIdList) {
        SuitItemIds.insert(ids.begin(), ids.end());
    }
}

const Floats& TableEquipSuit::GetFloatListByCount(const DataEquipSuit& suit, int count)
{
    // A tier's first number is the piece count it applies to: with count 4, a list starting with 4
    // is chosen. Empty tiers are skipped before front() is read.
    for (const Floats* tier : { &suit.addValue1, &suit.addValue2, &suit.addValue3 }) {
        if (!tier->empty() && tier->front() == static_cast<float>(count)) {
            return *tier;
        }
    }
    return suit.addValue1;
}

int TableEquipPiece::GetMinComposeCount(int itemId) const
{
    const auto row = GetData(static_cast<uint32_t>(itemId));
    return row ? row->composeCost : 0;
}
