#include "tables/StageTables.h"
#include "core/Manager.h"

TableStage& TableStage::Instance() { return Singleton<TableStage>::Instance(); }

TableChapterStarAward& TableChapterStarAward::Instance() { return Singleton<TableChapterStarAward>::Instance(); }

TableHardStarAward& TableHardStarAward::Instance() { return Singleton<TableHardStarAward>::Instance(); }
