/*
 * Answers questions about an owned item by following its ids through the tables. GoodData's itemId
 * leads to the item row; that row's own itemId, returned by eItemId(), leads on to the equipment,
 * pet or gem row. Nothing is cached, and a missing row ends as null or a default number.
 */
#include "core/player/GoodData.h"

#include "settings/EquipmentSettings.h"
#include "tables/collections/PetTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "util/LogManager.h"

Maybe<const DataItem> GoodData::ItemData() const
{
    const auto item = TableItem::Instance().GetData(itemId);
    if (!item) {
        LogManager::LogError("配置错误 TableItem 该ItemId不存在 itemId == {0}", itemId);
    }
    return item;
}

int GoodData::type() const
{
    const auto item = ItemData();
    return item ? item->itemtype : 0;
}

int GoodData::eItemId() const
{
    const auto item = ItemData();
    return item ? item->itemId : 0;
}

Maybe<const DataEquipment> GoodData::Equipment() const
{
    const auto item = ItemData();
    // The type is checked first because an ordinary item has no equipment row; without this, each
    // such item would log a false configuration error.
    if (!item || item->itemtype != GameDefines::DataEquipType) {
        return nullptr;
    }
    const auto equipment = TableEquipment::Instance().GetData(item->itemId);
    if (!equipment) {
        LogManager::LogError("配置错误 TableEquipment 该ItemId在装备表不存在关联数据 itemId == {0}", itemId);
    }
    return equipment;
}

int GoodData::part() const
{
    const auto equipment = Equipment();
    return equipment ? equipment->type : 0;
}

int GoodData::suitId() const
{
    const auto equipment = Equipment();
    return equipment ? equipment->suitID : 0;
}

int GoodData::Level() const
{
    const auto equipment = Equipment();
    return equipment ? equipment->level : 0;
}

int GoodData::Quality() const
{
    const auto equipment = Equipment();
    return equipment ? equipment->quality : 0;
}

// The item type isn't checked here, and an unknown item is looked up under id 0.
Maybe<const DataPetItem> GoodData::PetItemData() const { return TablePetItem::Instance().GetData(eItemId()); }

Maybe<const DataGemProperty> GoodData::GemPropertyData() const
{
    return TableGemProperty::Instance().GetData(eItemId());
}

// Falls back to 1 without a gem row, not to 0 like the other getters.
int GoodData::gemKind() const
{
    const auto gem = GemPropertyData();
    return gem ? gem->kind : 1;
}
