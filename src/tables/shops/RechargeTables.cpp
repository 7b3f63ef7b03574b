/*
 * Gives access to the three recharge tables, one shared instance of each, and scales what a
 * recharge grants by MONEY_RATE.
 */
#include "tables/shops/RechargeTables.h"
#include "core/Manager.h"
#include "settings/GameDefines.h"

TableNewDataTotalRecharge& TableNewDataTotalRecharge::Instance()
{
    return Singleton<TableNewDataTotalRecharge>::Instance();
}

TableIOSRecharge& TableIOSRecharge::Instance() { return Singleton<TableIOSRecharge>::Instance(); }

TableRecharge& TableRecharge::Instance() { return Singleton<TableRecharge>::Instance(); }

void DataRecharge::OnReaded() { gain *= GameDefines::MONEY_RATE; }
