/*
 * Answers questions about stages by joining the stage table with the player's own records. Row and
 * the player's stage record may both come back null, and the functions that use them turn that
 * into a plain default, so callers may pass an unknown id. Nothing is cached here; each call reads
 * the current state.
 */
#include "screens/stages/StageRows.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "features/events/SpringFestivalManager.h"
#include "settings/PlayerSettings.h"
#include "ui/kit/Boxes.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"

namespace StageRows {

Maybe<const DataStage> Row(int stageId) { return TableStage::Instance().GetData(static_cast<uint32_t>(stageId)); }

int Chapter(int stageId)
{
    const Maybe<const DataStage> stage = Row(stageId);
    return stage ? stage->chapter : 1;
}

int Kind(int stageId)
{
    const Maybe<const DataStage> stage = Row(stageId);
    // Whatever is not elite counts as normal, an unknown stage too.
    return stage && stage->stageType == kElite ? kElite : kNormal;
}

std::string Name(const DataStage& stage) { return Util::WordsOf(stage.stage_name, stage.stage_str_id); }

// Chapter 8 gives 7 % 8 + 1 = 8 and chapter 9 starts over with 1. The max keeps chapter 0 or less
// at look 1.
int Look(int chapter) { return std::max(chapter - 1, 0) % kChaptersOnPage + 1; }

std::string ChapterPicture(int chapter) { return Format("UI_StageChapterBg_{0}_bg", Look(chapter)); }

int HangUpStage() { return PlayerStages::Instance().stageInfo->curHangUpStageID; }

int NextStage(int stageType) { return PlayerStages::Instance().GetMaxPassStage(stageType); }

bool StageAllowed(int stageId)
{
    const Maybe<const DataStage> stage = Row(stageId);
    return stage && PlayerLevel::Instance().Level >= stage->unlockLevel;
}

bool HasAllStars(int stageId) { return Stars(stageId) == kStars; }

bool HasStar(int stageId, int star)
{
    const Ptr<PlayerStages::StageData> stage = PlayerStages::Instance().GetStage(stageId);
    // The length is tested before the index, so a short list means a star not won.
    return stage && star < std::ssize(stage->stars) && stage->stars[static_cast<size_t>(star)] > 0;
}

int Stars(int stageId) { return HasStar(stageId, 0) + HasStar(stageId, 1) + HasStar(stageId, 2); }

int FightsLeft(int stageId, int stageType)
{
    const Ptr<PlayerStages::StageData> stage = PlayerStages::Instance().GetStage(stageId);
    const int fought = stage ? stage->TodaySweepedCount() : 0;
    // A limit below the fights already fought gives 0, not a negative count.
    return std::max(0, Util::GetSweepMaxCount(stageId, stageType) - fought);
}

int StaminaCost(int stageType)
{
    const int cost = GameDefines::VitStageArr.empty() ? 0 : GameDefines::VitStageArr[0];
    return stageType == kNormal ? cost : 2 * cost;
}

IntLists FirstPassAwards(const DataStage& stage)
{
    const float factor = 1 + SpringFestivalManager::Instance().GetSpringPlayParam(SpringFestivalPlay::Adventure);
    IntLists awards;
    for (const Ints& award : stage.pass_stage_award) {
        // An award with fewer than two numbers counts as 0 and is dropped. With a bonus of 0.5 the
        // factor is 1.5, so 10 pieces become 15.
        if (const int count = award.size() < 2 ? 0 : ToInt(factor * static_cast<float>(award[1])); count > 0) {
            awards.push_back({ award[0], count });
        }
    }
    return awards;
}

void TellLockedLevel(const DataStage& stage) { Kit::Say(Kit::Words("玩家等级达到{0}级解锁", stage.unlockLevel)); }

}
