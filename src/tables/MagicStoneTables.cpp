/*
 * Defines the accessors of two level tables, both forwarding to Singleton.
 */
#include "tables/MagicStoneTables.h"
#include "core/Manager.h"

TablePropLevel& TablePropLevel::Instance() { return Singleton<TablePropLevel>::Instance(); }

TableMagicStoneLevel& TableMagicStoneLevel::Instance() { return Singleton<TableMagicStoneLevel>::Instance(); }
