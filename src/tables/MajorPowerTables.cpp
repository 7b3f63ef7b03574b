/*
 * Defines the accessors of the two MajorPower tables, which are separate Singleton objects.
 */
#include "tables/MajorPowerTables.h"
#include "core/Manager.h"

TableMajorPower& TableMajorPower::Instance() { return Singleton<TableMajorPower>::Instance(); }

TableMajorPowerMain& TableMajorPowerMain::Instance() { return Singleton<TableMajorPowerMain>::Instance(); }
