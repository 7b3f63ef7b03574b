/*
 * Records the stars and counters of each stage and derives from them how far the player has come,
 * apart for normal and elite stages. InitStageInfo has to run first, because the other stage
 * methods use stageInfo without a check. UpdateStage then fills the records and raises the four
 * highest ids, which the getters read. Separately, batches of rewards wait in server_rewards and
 * are shown one at a time, first come, first served.
 */
#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "settings/GameConfige.h"
#include "settings/ItemSettings.h"
#include "tables/stages/StageTables.h"
#include "ui/framework/RewardPopUps.h"
#include "util/battle/BattleStart.h"

#include <numeric>

namespace {

constexpr int kNormalStages = 1;
// UpdateStage tells the kind from the id alone: 9000 is still normal, 9001 is elite.
constexpr int kLastNormalStage = 9000;
constexpr int kFirstNormalStage = 1;
constexpr int kFirstEliteStage = 9001;

}

// Starts from a new StageInfo, since UpdateStage can only raise the highest ids, never lower them.
// The zero stars give every stage of the table a record without marking it as passed.
void PlayerStages::InitStageInfo()
{
    stageInfo = MakePtr<StageInfo>();
    for (const DataStage& stage : TableStage::Instance().Values()) {
        UpdateStage(static_cast<int>(stage.id), { 0, 0, 0 }, 0, 0, 0);
    }
}

void PlayerStages::UpdateStage(
    int id, const std::vector<int>& stars, int replayCD, int fightSweepCount, int eliteBuyCount)
{
    // A reference to the slot in the dictionary, so the assignment below also stores the new
    // record.
    Ptr<StageData>& stage = stageInfo->stageDic[id];
    if (!stage) {
        stage = MakePtr<StageData>();
        stage->id = id;
    }
    stage->stars = stars;
    // The checks below need exactly three entries. {1, 1} becomes {1, 1, 0}, which is passed but
    // not full, and an empty list becomes three zeros.
    stage->stars.resize(3);
    stage->replayCD = replayCD;
    stage->fightSweepCount = fightSweepCount;
    stage->eliteBuyCount = eliteBuyCount;

    const bool isElite = id > kLastNormalStage;
    int& maxPassed = isElite ? stageInfo->eliteMaxStageId : stageInfo->commonMaxStageId;
    int& maxThree = isElite ? stageInfo->eliteMaxThreeId : stageInfo->commonMaxThreeId;
    // The first star alone decides whether a stage is passed.
    if (stage->stars[0] > 0) {
        maxPassed = std::max(maxPassed, id);
    }
    if (std::all_of(stage->stars.begin(), stage->stars.end(), [](int star) { return star > 0; })) {
        maxThree = std::max(maxThree, id);
    }
}

void PlayerStages::UpdateStageFightSweepCount(int id, int fightSweepCount, int eliteBuyCount)
{
    if (const auto stage = GetStage(id)) {
        stage->fightSweepCount = fightSweepCount;
        stage->eliteBuyCount = eliteBuyCount;
    }
}

void PlayerStages::UpdateChapterGiftInfo(int chapter, const std::vector<int>& list, int stageType)
{
    (stageType == kNormalStages ? ChapterGiftDic : EliteChapterGiftDic).Set(chapter, list);
}

Ptr<PlayerStages::StageData> PlayerStages::GetStage(int id) const { return stageInfo->stageDic.Get(id); }

int PlayerStages::GetCurrentMaxPass(int stageType) const
{
    return stageType == kNormalStages ? stageInfo->commonMaxStageId : stageInfo->eliteMaxStageId;
}

int PlayerStages::GetMaxThreeStarStage(int stageType) const
{
    return stageType == kNormalStages ? stageInfo->commonMaxThreeId : stageInfo->eliteMaxThreeId;
}

// If 12 is passed and its nextid is 13, the result is 13; the last stage, without a nextid, gives
// itself. A passed id that has no table row gives the first stage of its kind, 1 or 9001.
int PlayerStages::GetMaxPassStage(int stageType) const
{
    const int passed = GetCurrentMaxPass(stageType);
    const auto stage = TableStage::Instance().GetData(passed);
    if (!stage) {
        return stageType == kNormalStages ? kFirstNormalStage : kFirstEliteStage;
    }
    return stage->nextid > 0 ? stage->nextid : passed;
}

int PlayerStages::GetChapterSumStar(int chapter, int stageType) const
{
    int sum = 0;
    for (const DataStage* row : TableStage::Instance().GetStagesByChapter(chapter, stageType)) {
        if (const auto stage = GetStage(static_cast<int>(row->id))) {
            sum += std::accumulate(stage->stars.begin(), stage->stars.end(), 0);
        }
    }
    return sum;
}

void PlayerStages::EnqueneRewards(const std::vector<RewardData>& rewards)
{
    std::vector<RewardData> queued = rewards;
    if (!rewards.empty() && Util::ShowsLuckyAwardApart()) {
        int count = 0;
        // Lucky items of one batch are added up and leave the queue: lucky 2, coins 5, lucky 3
        // sets TianYunAwardArr to a count of 5 and queues only the coins.
        std::erase_if(queued, [&](const RewardData& reward) {
            const bool isLucky = reward.item_id == GameDefines::TianYunItemId;
            count += isLucky ? reward.num : 0;
            return isLucky;
        });
        GameConfige::TianYunAwardArr = { GameDefines::TianYunItemId, count };
    }
    if (!queued.empty()) {
        server_rewards.push_back(std::move(queued));
    }
}

std::vector<PlayerStages::RewardData> PlayerStages::DequeneRewards()
{
    if (server_rewards.empty()) {
        return {};
    }
    std::vector<RewardData> next = std::move(server_rewards.front());
    server_rewards.pop_front();
    return next;
}

void PlayerStages::TryShowRewardsMsg()
{
    const Maybe<RewardPopUp> panel = RewardPopUp::Instance();
    // The panel is checked before anything is taken out, or the batch would be lost.
    if (panel && !server_rewards.empty()) {
        panel->ShowReward(DequeneRewards());
    }
}
