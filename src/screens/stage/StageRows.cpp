/*
 * Answers questions about stages and levels from the tables and the player's records, keeping no
 * state of its own. A stage without a record counts as having no stars and no battles fought.
 */
#include "screens/stage/StageRows.h"

#include "core/PlayerData.h"
#include "core/StageRecords.h"
#include "tables/ClientConfigTables.h"
#include "ui/widgets/FloatWord.h"
#include "util/Costs.h"

Maybe<const DataStage> StageRows::Row(int stageId)
{
    return TableStage::Instance().GetData(static_cast<uint32_t>(stageId));
}

bool StageRows::HasStar(int stageId, size_t star)
{
    // Stars are counted from 0. A missing record or a shorter star list gives false.
    const Ptr<PlayerData::StageData> stage = PlayerData::Instance().GetStage(stageId);
    return stage && star < stage->stars.size() && stage->stars[star] > 0;
}

int StageRows::Stars(int stageId) { return HasStar(stageId, 0) + HasStar(stageId, 1) + HasStar(stageId, 2); }

int StageRows::BattlesLeft(int stageId, int stageType)
{
    const Ptr<PlayerData::StageData> stage = PlayerData::Instance().GetStage(stageId);
    const int fought = stage ? stage->TodaySweepedCount() : 0;
    // Never below zero: with 3 allowed and 5 fought, 0 are left.
    return std::max(0, Util::GetSweepMaxCount(stageId, stageType) - fought);
}

std::pair<int64_t, int64_t> StageRows::LevelProgress()
{
    const PlayerData& player = PlayerData::Instance();
    const auto reachedAt = [](int level) -> int64_t {
        const Maybe<const DataExp> row = TableExp::Instance().GetData(static_cast<uint32_t>(level));
        return row ? TableExp::GetUpgradeExp(*row) : 0;
    };
    const int64_t start = reachedAt(player.Level);
    // With levels reached at 1000 and 1500, 1200 experience gives 200 of 500. A missing next row
    // counts as 0, so the span becomes 0 instead of negative, which the clamp below needs; callers
    // who divide by it must expect 0.
    const int64_t span = std::max<int64_t>(0, reachedAt(player.Level + 1) - start);
    return { std::clamp<int64_t>(player.Exp - start, 0, span), span };
}

void StageRows::TellLockedLevel(const DataStage& stage)
{
    FloatWord::text(Format("玩家等级达到{0}级解锁", stage.unlockLevel));
}
