/*
 * Gives access to the stage layout tables and turns the position texts of a balloon row into
 * vectors.
 */
#include "tables/stages/StageLayoutTables.h"
#include "core/Manager.h"

TableStage_balloon& TableStage_balloon::Instance() { return Singleton<TableStage_balloon>::Instance(); }

TableStage_NewBalloon& TableStage_NewBalloon::Instance() { return Singleton<TableStage_NewBalloon>::Instance(); }

TableStage_stone& TableStage_stone::Instance() { return Singleton<TableStage_stone>::Instance(); }

TableStage_tree& TableStage_tree::Instance() { return Singleton<TableStage_tree>::Instance(); }

void DataStage_balloon::OnReaded()
{
    // Both texts must have been read before this runs, as the vectors are derived from them.
    spawm_pos = ToVector2Array(_spawm_pos);
    pos_change = ToVector2ListArray(_pos_change);
}
