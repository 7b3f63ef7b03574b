/*
 * Ties TableAITactic::Instance() to the object that Singleton holds for it.
 */
#include "tables/battle/AITacticTables.h"
#include "core/Manager.h"

TableAITactic& TableAITactic::Instance() { return Singleton<TableAITactic>::Instance(); }
