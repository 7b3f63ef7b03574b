/*
 * Lets callers reach each resource table through Instance, which returns the shared reader from
 * Singleton rather than a new one.
 */
#include "tables/ResourceTables.h"
#include "core/Manager.h"

TableMagicStoneMapRewards& TableMagicStoneMapRewards::Instance()
{
    return Singleton<TableMagicStoneMapRewards>::Instance();
}

TableResourceBack& TableResourceBack::Instance() { return Singleton<TableResourceBack>::Instance(); }

TableResourceGet& TableResourceGet::Instance() { return Singleton<TableResourceGet>::Instance(); }
