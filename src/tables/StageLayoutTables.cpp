/*
 * Defines Instance for the tables of the header, each returning Singleton's reader for its own
 * class; the two balloon tables have separate readers.
 */
#include "tables/StageLayoutTables.h"
#include "core/Manager.h"

TableStage_balloon& TableStage_balloon::Instance() { return Singleton<TableStage_balloon>::Instance(); }

TableStage_NewBalloon& TableStage_NewBalloon::Instance() { return Singleton<TableStage_NewBalloon>::Instance(); }

TableStage_stone& TableStage_stone::Instance() { return Singleton<TableStage_stone>::Instance(); }

TableStage_tree& TableStage_tree::Instance() { return Singleton<TableStage_tree>::Instance(); }
