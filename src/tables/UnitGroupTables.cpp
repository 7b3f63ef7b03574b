/*
 * Connects the three unit group tables with Singleton, so that each class has one reader which its
 * callers share.
 */
#include "tables/UnitGroupTables.h"
#include "core/Manager.h"

TableUnitExtraAbility_Level& TableUnitExtraAbility_Level::Instance()
{
    return Singleton<TableUnitExtraAbility_Level>::Instance();
}

TableUnitExtraAbility_Link& TableUnitExtraAbility_Link::Instance()
{
    return Singleton<TableUnitExtraAbility_Link>::Instance();
}

TableUnitGroup& TableUnitGroup::Instance() { return Singleton<TableUnitGroup>::Instance(); }
