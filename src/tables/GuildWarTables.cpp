/*
 * Defines the accessors of the two guild war tables, both forwarding to Singleton.
 */
#include "tables/GuildWarTables.h"
#include "core/Manager.h"

TableGuildWarDestory& TableGuildWarDestory::Instance() { return Singleton<TableGuildWarDestory>::Instance(); }

TableGuildWarAward& TableGuildWarAward::Instance() { return Singleton<TableGuildWarAward>::Instance(); }
