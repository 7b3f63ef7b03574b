/*
 * Returns the shared readers of `TableElf` and `TableElfLevel`.
 */
#include "tables/ElfTables.h"
#include "core/Manager.h"

TableElf& TableElf::Instance() { return Singleton<TableElf>::Instance(); }

TableElfLevel& TableElfLevel::Instance() { return Singleton<TableElfLevel>::Instance(); }
