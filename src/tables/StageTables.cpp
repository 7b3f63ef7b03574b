/*
 * Hands out the shared readers of the stage tables from Singleton and finds the award row for a
 * chapter and number.
 */
#include "tables/StageTables.h"
#include "core/Manager.h"

TableStage& TableStage::Instance() { return Singleton<TableStage>::Instance(); }

TableChapterStarAward& TableChapterStarAward::Instance() { return Singleton<TableChapterStarAward>::Instance(); }

Maybe<const DataChapterStarAward> TableChapterStarAward::GetAwardDataByChapterNum(
    int32_t chapterID, int32_t number) const
{
    // The number counts within a chapter, so only both together pick a row. The result is a Maybe
    // because no row may fit.
    return First([=](const DataChapterStarAward& row) { return row.chapter == chapterID && row.number == number; });
}

TableHardStarAward& TableHardStarAward::Instance() { return Singleton<TableHardStarAward>::Instance(); }
