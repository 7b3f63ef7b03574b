/*
 * Adjusts pet rows after reading and answers lookups that don't go by the row's id. The OnReaded()
 * hooks multiply money columns by one common rate, so whoever uses the rows later sees scaled
 * amounts. TablePetInfo keeps an index by animal, while the pot table is scanned by type and
 * level. The gold getters add the guild's skills at each call and leave the row as it is.
 */
#include "tables/collections/PetTables.h"
#include "core/Manager.h"
#include "settings/GameDefines.h"
#include "util/GuildSkill.h"

TablePetInfo& TablePetInfo::Instance() { return Singleton<TablePetInfo>::Instance(); }

TablePetItem& TablePetItem::Instance() { return Singleton<TablePetItem>::Instance(); }

TablePassivityNeed& TablePassivityNeed::Instance() { return Singleton<TablePassivityNeed>::Instance(); }

TablePetFood& TablePetFood::Instance() { return Singleton<TablePetFood>::Instance(); }

TablePetWater& TablePetWater::Instance() { return Singleton<TablePetWater>::Instance(); }

TablePotLevelUp& TablePotLevelUp::Instance() { return Singleton<TablePotLevelUp>::Instance(); }

void TablePetInfo::OnInitialized()
{
    // The index holds pointers to this table's rows, so it is emptied before it is filled;
    // otherwise entries from an earlier set of rows could stay behind.
    _typeIDCache.Clear();
    for (const DataPetInfo& row : Values()) {
        _typeIDCache.Set(row.typeId, &row);
    }
}

int TablePetInfo::GetTypeById(int typeId) const
{
    const auto row = GetDataByTypeId(typeId);
    return row ? row->type : 0;
}

// Changes the field in place: a second call on the same row would multiply the price again.
void DataPetItem::OnReaded() { price *= GameDefines::MONEY_RATE; }

void DataPetFood::OnReaded() { upgradeCost *= GameDefines::MONEY_RATE; }

float DataPetFood::GetTrueGoldRate() const
{
    // The skill's value is a share on top of 1: with 0.1, a goldRate of 50 becomes 55.
    return (1 + Util::GetGuildSkillAttribute(Util::HangUpSpeedEffect)) * static_cast<float>(goldRate);
}

int DataPetFood::GetTrueGoldTime() const
{
    return ToInt((1 + Util::GetGuildSkillAttribute(Util::HangUpSpeedTime)) * static_cast<float>(goldTime));
}

void DataPetWater::OnReaded()
{
    upgradeCost *= GameDefines::MONEY_RATE;
    goldMax *= GameDefines::MONEY_RATE;
}

void DataPotLevelUp::OnReaded() { cost *= GameDefines::MONEY_RATE; }

Maybe<const DataPotLevelUp> TablePotLevelUp::GetDataByLevel(int type, int level) const
{
    return First([=](const DataPotLevelUp& row) { return row.type == type && row.level == level; });
}

int TablePotLevelUp::GetMaxLevelByType(int type) const
{
    const auto top = GetMaxLevelDefByType(type);
    return top ? top->level : 0;
}

Maybe<const DataPotLevelUp> TablePotLevelUp::GetMaxLevelDefByType(int type) const
{
    Maybe<const DataPotLevelUp> top;
    for (const DataPotLevelUp& row : Values()) {
        // The comparison starts from 0, so a row of level 0 or less is never chosen, and of equal
        // levels the first one stays. Levels 1, 3, 2 give the row of level 3.
        if (row.type == type && row.level > (top ? top->level : 0)) {
            top = row;
        }
    }
    return top;
}
