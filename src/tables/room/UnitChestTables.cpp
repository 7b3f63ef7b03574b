/*
 * Hands out the shared instance of each chest and unit table through Singleton, and finds a
 * chest's upgrade row in the groups that TableUnitChestUp made on initialization.
 */
#include "tables/room/UnitChestTables.h"
#include "core/Manager.h"

TableFormation& TableFormation::Instance() { return Singleton<TableFormation>::Instance(); }

TableOccupation& TableOccupation::Instance() { return Singleton<TableOccupation>::Instance(); }

TableTempleteId& TableTempleteId::Instance() { return Singleton<TableTempleteId>::Instance(); }

TableUnitChestUp& TableUnitChestUp::Instance() { return Singleton<TableUnitChestUp>::Instance(); }

TableAccordPower& TableAccordPower::Instance() { return Singleton<TableAccordPower>::Instance(); }

TablePowerTeam& TablePowerTeam::Instance() { return Singleton<TablePowerTeam>::Instance(); }

TableUnitStallUnlock& TableUnitStallUnlock::Instance() { return Singleton<TableUnitStallUnlock>::Instance(); }

TableUnitChest& TableUnitChest::Instance() { return Singleton<TableUnitChest>::Instance(); }

Maybe<const DataUnitChestUp> TableUnitChestUp::GetLevelData(int chestID, int buyCount) const
{
    const auto levels = _dic.Find(chestID);
    if (!levels) {
        return nullptr;
    }
    // The rows must stand in rising order of upLevelNeed, as the first one above buyCount wins.
    // With needs of 10, 30 and 60, a count of 10 no longer matches the first row and yields the
    // one for 30.
    for (const DataUnitChestUp* row : *levels) {
        if (row->upLevelNeed > buyCount) {
            return row;
        }
    }
    return levels->back();
}
