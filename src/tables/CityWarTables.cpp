/*
 * Defines the accessors of the GVG tables; each returns the reader that `Singleton` keeps for its
 * class.
 */
#include "tables/CityWarTables.h"
#include "core/Manager.h"

TableGVGMine& TableGVGMine::Instance() { return Singleton<TableGVGMine>::Instance(); }

TableGVGCity& TableGVGCity::Instance() { return Singleton<TableGVGCity>::Instance(); }

TableGVGMission& TableGVGMission::Instance() { return Singleton<TableGVGMission>::Instance(); }

TableGVGGroupAward& TableGVGGroupAward::Instance() { return Singleton<TableGVGGroupAward>::Instance(); }
