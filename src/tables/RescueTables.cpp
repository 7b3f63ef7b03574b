/*
 * Defines the Instance methods declared in the header; each returns the reader that Singleton
 * holds for its table.
 */
#include "tables/RescueTables.h"
#include "core/Manager.h"

TableBananaMode& TableBananaMode::Instance() { return Singleton<TableBananaMode>::Instance(); }

TableRescueBuff& TableRescueBuff::Instance() { return Singleton<TableRescueBuff>::Instance(); }

TableRescueMode& TableRescueMode::Instance() { return Singleton<TableRescueMode>::Instance(); }
