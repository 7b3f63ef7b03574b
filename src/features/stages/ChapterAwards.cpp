/*
 * Finds the chapters whose star awards are reached but not yet claimed. Both public functions rest
 * on HasAward and differ in how they get the stars: one asks PlayerStages for each chapter of a
 * difficulty, the other adds them up over the whole stage table.
 */
#include "features/stages/ChapterAwards.h"

#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "features/home/NoticeTerms.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/stages/StageTables.h"
#include "util/Witness.h"

namespace {

/// Whether a chapter with so many stars has an award that wasn't claimed.
bool HasAward(int chapter, int stageType, int stars)
{
    // Any kind other than 1 is treated as elite, for the claims as well as for the table.
    const bool isNormal = stageType == 1;
    const auto claimed
        = (isNormal ? PlayerStages::Instance().ChapterGiftDic : PlayerStages::Instance().EliteChapterGiftDic)
              .Get(chapter);
    size_t place = 0;
    const auto open = [&](const auto& table) {
        // An award's place counts only the awards of its own chapter, in table order, and that
        // place indexes the claims. It advances even past awards that are claimed or out of reach.
        // With claims of { 1, 0 } the first is taken and the second is still open; a place beyond
        // the end of the claims counts as unclaimed.
        for (const auto& award : table.Values()) {
            if (award.chapter == chapter) {
                const bool isClaimed = place < claimed.size() && claimed[place] > 0;
                ++place;
                if (award.star <= stars && !isClaimed) {
                    return true;
                }
            }
        }
        return false;
    };
    return isNormal ? open(TableChapterStarAward::Instance()) : open(TableHardStarAward::Instance());
}

}

namespace Util {

std::vector<int> GetNoGetChapterIdList(int curDifficultyID, int stageType)
{
    constexpr int kChapters = 8; // of one difficulty
    std::vector<int> chapters;
    // Difficulties count from 0 and chapters from 1: difficulty 0 covers chapters 1 to 8,
    // difficulty 1 covers 9 to 16.
    for (int chapter = curDifficultyID * kChapters + 1; chapter <= (curDifficultyID + 1) * kChapters; ++chapter) {
        if (HasAward(chapter, stageType, PlayerStages::Instance().GetChapterSumStar(chapter, stageType))) {
            chapters.push_back(chapter);
        }
    }
    return chapters;
}

bool BHaveNoGetChapterIdList(int stageType)
{
    Dict<int, int> starsByChapter;
    for (const DataStage& stage : TableStage::Instance().Values()) {
        if (stage.stageType == stageType && static_cast<int>(stage.id) < GameDefines::_newbeeStageStartID) {
            const auto played = PlayerStages::Instance().GetStage(static_cast<int>(stage.id));
            // Creates the entry even for a stage that wasn't played, so its chapter is checked
            // with 0 stars.
            int& stars = starsByChapter[stage.chapter];
            for (const int star : played ? played->stars : Ints()) {
                stars += star;
            }
        }
    }
    return Witness::Any(
        starsByChapter, [=](const auto& chapter) { return HasAward(chapter.key, stageType, chapter.value); });
}

}
