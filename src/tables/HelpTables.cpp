#include "tables/HelpTables.h"
#include "core/Manager.h"

TableHow& TableHow::Instance() { return Singleton<TableHow>::Instance(); }

TableIntro& TableIntro::Instance() { return Singleton<TableIntro>::Instance(); }

TableJumpUIConfig& TableJumpUIConfig::Instance() { return Singleton<TableJumpUIConfig>::Instance(); }

TableLevelintro& TableLevelintro::Instance() { return Singleton<TableLevelintro>::Instance(); }

TableResourceUpdateNotice& TableResourceUpdateNotice::Instance()
{
    return Singleton<TableResourceUpdateNotice>::Instance();
}

TableTips& TableTips::Instance() { return Singleton<TableTips>::Instance(); }
