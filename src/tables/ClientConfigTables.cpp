#include "tables/ClientConfigTables.h"
#include "core/Manager.h"

TableClientConfig& TableClientConfig::Instance() { return Singleton<TableClientConfig>::Instance(); }

TableExp& TableExp::Instance() { return Singleton<TableExp>::Instance(); }

TableUnlockLevel& TableUnlockLevel::Instance() { return Singleton<TableUnlockLevel>::Instance(); }

TableUnlockFunctionConfig& TableUnlockFunctionConfig::Instance()
{
    return Singleton<TableUnlockFunctionConfig>::Instance();
}
