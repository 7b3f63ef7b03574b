/*
 * Hands out the shared readers of the recharge tables through Singleton and adjusts each
 * DataRecharge row by the money rate in OnReaded.
 */
#include "tables/RechargeTables.h"
#include "app/GameDefines.h"
#include "core/Manager.h"

TableNewDataTotalRecharge& TableNewDataTotalRecharge::Instance()
{
    return Singleton<TableNewDataTotalRecharge>::Instance();
}

TableIOSRecharge& TableIOSRecharge::Instance() { return Singleton<TableIOSRecharge>::Instance(); }

TableRecharge& TableRecharge::Instance() { return Singleton<TableRecharge>::Instance(); }

// Changes gain in place, so it must run once per row: with a rate of 10, a gain of 6 becomes 60,
// and a second call would make it 600.
void DataRecharge::OnReaded() { gain *= GameDefines::MONEY_RATE; }
