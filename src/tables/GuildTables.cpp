/*
 * Defines the access points of the guild tables. Callers go through Instance, which returns the
 * Singleton object of that class; constructing a table directly would give a separate object that
 * these accessors never return.
 */
#include "tables/GuildTables.h"
#include "core/Manager.h"

TableGuildLevel& TableGuildLevel::Instance() { return Singleton<TableGuildLevel>::Instance(); }

TableGuildBuild& TableGuildBuild::Instance() { return Singleton<TableGuildBuild>::Instance(); }

TableDonate& TableDonate::Instance() { return Singleton<TableDonate>::Instance(); }

TableGuildMedal& TableGuildMedal::Instance() { return Singleton<TableGuildMedal>::Instance(); }

TableGuildPosionPower& TableGuildPosionPower::Instance() { return Singleton<TableGuildPosionPower>::Instance(); }

TableGuildTask& TableGuildTask::Instance() { return Singleton<TableGuildTask>::Instance(); }
