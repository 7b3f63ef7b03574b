/*
 * Prepares stage rows once they are read and lists stages by chapter, by unlock level or by an
 * item they award. Both GetStagesByChapter() overloads leave out the stages whose ids start at
 * _newbeeStageStartID; the search by item has no such limit.
 */
#include "tables/stages/StageTables.h"
#include "core/Manager.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"

TableStage& TableStage::Instance() { return Singleton<TableStage>::Instance(); }

TableChapterStarAward& TableChapterStarAward::Instance() { return Singleton<TableChapterStarAward>::Instance(); }

TableHardStarAward& TableHardStarAward::Instance() { return Singleton<TableHardStarAward>::Instance(); }

void DataStage::OnReaded()
{
    CheckAwardString(pass_stage_award);
    CheckAwardString(hang_up_stage_award);
    // Scales in place, so a second run on the same row would multiply the award again.
    bananaAward *= GameDefines::MONEY_RATE;
}

std::vector<const DataStage*> TableStage::GetStagesByChapter(int chapter_id, int stageType) const
{
    // This list is the method's own, so erasing from it leaves the stored chapter as it is.
    std::vector<const DataStage*> stages = _chapters.Get(chapter_id);
    std::erase_if(stages, [=](const DataStage* stage) {
        return stage->stageType != stageType || stage->id >= GameDefines::_newbeeStageStartID;
    });
    return stages;
}

std::vector<const DataStage*> TableStage::GetStagesByChapter(int level, int max, int stageType) const
{
    // Keeps the newbee stages out even for a larger `max`: if they started at 900, a `max` of 1000
    // would give 899. The 64-bit type keeps the comparison below signed even against an unsigned
    // 32-bit id, so a negative `max` finds nothing.
    const int64_t last = std::min(max, GameDefines::_newbeeStageStartID - 1);
    return Where([=](const DataStage& stage) {
        return stage.stageType == stageType && stage.id <= last && stage.unlockLevel <= level;
    });
}

std::vector<const DataStage*> TableStage::GetElitePieceList(int itemId) const
{
    constexpr int kElite = 2;
    return Where([=](const DataStage& stage) {
        return stage.stageType == kElite && std::ranges::any_of(stage.hang_up_stage_award, [=](const Ints& drop) {
            // An empty entry has no item id at index 0, so it must be ruled out first.
            return !drop.empty() && drop[0] == itemId;
        });
    });
}
