/*
 * Provides the one shared reader of the prop table.
 */
#include "tables/AIPropTables.h"
#include "core/Manager.h"

TablePropAI& TablePropAI::Instance() { return Singleton<TablePropAI>::Instance(); }
