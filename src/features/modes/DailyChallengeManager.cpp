/*
 * Keeps two tallies by stage type, the stages with their passed flag and the sweeps made, and
 * answers from them what the player may still do. The two Create methods empty the tallies and
 * seed them from the tables with nothing passed and nothing swept; later updates overwrite single
 * entries. PaidSweeps is the base of both the sweep offer and the red point. The red point walks
 * the types held in dailySweepDic, so a type has to be entered there, even with 0, before it can
 * show.
 */
#include "features/modes/DailyChallengeManager.h"

#include "core/player/GradeType.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerUnits.h"
#include "tables/modes/DailyChallengeTables.h"
#include "util/Witness.h"
#include "util/goods/Vip.h"

#include <algorithm>

namespace {

Maybe<const DataStageDailyChallenge> DailyStage(int id)
{
    return TableStageDailyChallenge::Instance()[static_cast<uint32_t>(id)];
}

}

void DailyChallengeManager::CreateCommonItemDic()
{
    dailyItemDic.Clear();
    for (const DataStageDailyChallenge& stage : TableStageDailyChallenge::Instance().Values()) {
        UpdateDailyItem(static_cast<int>(stage.stageId), 0);
    }
}

void DailyChallengeManager::CreateCommonSweepDic()
{
    dailySweepDic.Clear();
    for (const DataTypeDailyChallenge& type : TableTypeDailyChallenge::Instance().Values()) {
        UpdateDailySweep(static_cast<int>(type.stageType), 0);
    }
}

void DailyChallengeManager::UpdateDailyItem(int stageId, int isPass)
{
    const auto stage = DailyStage(stageId);
    // Dropped before the lookup below, which would otherwise open a list for a type that came from
    // no table row.
    if (!stage) {
        return;
    }
    std::vector<DailyChallengeItem>& items = dailyItemDic[stage->stageType];
    // An id that is already listed is overwritten in place, so repeated updates leave one entry
    // for each stage.
    const auto known = std::ranges::find(items, stageId, &DailyChallengeItem::stageId);
    (known == items.end() ? items.emplace_back() : *known) = { stageId, isPass > 0 };
}

int DailyChallengeManager::GetGradeExtraCount(int)
{
    return ToInt(PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::DailyChangeFreeCount)));
}

int DailyChallengeManager::PaidSweeps(int stageType)
{
    const auto type = TableTypeDailyChallenge::Instance()[static_cast<uint32_t>(stageType)];
    // With 3 sweeps made, 2 free ones from the grade and 2 from the table this is -1, so one is
    // still free. An unknown type gives 0.
    return type ? dailySweepDic.Get(stageType) - GetGradeExtraCount(stageType) - type->dailySweepCount : 0;
}

DailyChallengeManager::Sweeps DailyChallengeManager::CheckOnekeySweep(int stageType)
{
    const TableTypeDailyChallenge& types = TableTypeDailyChallenge::Instance();
    Sweeps sweeps;
    if (types[static_cast<uint32_t>(stageType)]) {
        const int limit = Util::GetVipPowerValueInt(static_cast<int>(Util::VipPowerType::Power14_DailyChallenge));
        // Starts below 0 while free sweeps are left, so these are counted too: from -1 up to a
        // limit of 2 there are three rounds, for -1, 0 and 1. At or above the limit nothing is
        // added.
        for (int paid = PaidSweeps(stageType); paid < limit; ++paid) {
            sweeps.cost += types.GetCostCount(stageType, paid);
            ++sweeps.count;
        }
    }
    return sweeps;
}

bool DailyChallengeManager::IsPassStage(int stageId)
{
    const auto stage = DailyStage(stageId);
    return stageId < 1
        || (stage
            && std::ranges::any_of(
                dailyItemDic.Get(stage->stageType),
                [=](const auto& item) { return item.stageId == stageId && item.isPass; }));
}

bool DailyChallengeManager::IsCanChallengeStage(const DailyChallengeItem& item)
{
    const auto stage = DailyStage(item.stageId);
    return !item.isPass && stage && PlayerLevel::Instance().Level >= stage->unlockLevel
        && PlayerUnits::Instance().PlayerHighestPower >= stage->needPower;
}

bool DailyChallengeManager::IsHavePassStage(int stageType)
{
    return std::ranges::any_of(dailyItemDic.Get(stageType), &DailyChallengeItem::isPass);
}

bool DailyChallengeManager::IsHaveChallengeStage(int stageType)
{
    return std::ranges::any_of(
        dailyItemDic.Get(stageType), [this](const DailyChallengeItem& item) { return IsCanChallengeStage(item); });
}

bool DailyChallengeManager::HasSomethingFree(int stageType)
{
    // A free sweep is of use only once a stage of this type has been won; a stage that can be
    // fought now counts by itself.
    return (PaidSweeps(stageType) < 0 && IsHavePassStage(stageType)) || IsHaveChallengeStage(stageType);
}

bool DailyChallengeManager::IsShowRedPoint()
{
    return Witness::Any(dailySweepDic, [this](const auto& type) { return HasSomethingFree(type.key); });
}
