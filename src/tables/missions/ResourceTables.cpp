/*
 * Supplies the singletons of the resource tables and finishes two kinds of row after reading,
 * bringing money amounts to the scale of MONEY_RATE.
 */
#include "tables/missions/ResourceTables.h"
#include "core/Manager.h"
#include "settings/GameDefines.h"
#include "util/goods/MoneyRate.h"

TableMagicStoneMapRewards& TableMagicStoneMapRewards::Instance()
{
    return Singleton<TableMagicStoneMapRewards>::Instance();
}

TableResourceBack& TableResourceBack::Instance() { return Singleton<TableResourceBack>::Instance(); }

TableResourceGet& TableResourceGet::Instance() { return Singleton<TableResourceGet>::Instance(); }

void DataResourceBack::OnReaded()
{
    // The product replaces the value read, so a second run on the same row would scale the gold
    // twice.
    Gold *= GameDefines::MONEY_RATE;
    CheckAwardString(Rewards);
}

void DataResourceGet::OnReaded()
{
    // Other items keep the count from the table.
    if (ItemID == kMoneyItem) {
        Count *= GameDefines::MONEY_RATE;
    }
}
