/*
 * Records finished tutorial steps and flags without duplicates, and drops gift packs that are out
 * of time or come too early. The pack check relies on the step list.
 */
#include "core/player/PlayerData.h"
#include "features/Giftpack.h"
#include "settings/GameDefines.h"
#include "util/Time.h"

namespace {

constexpr int kLastForcedStep = 1500;
constexpr int kGiftPackSteps[] = { 100000, 200000, 300000, 400000 };
constexpr int kBattlesBeforeGiftPacks = 5;

bool Contains(const std::vector<int>& list, int value)
{
    return std::find(list.begin(), list.end(), value) != list.end();
}

void AddOnce(std::vector<int>& list, int value)
{
    if (!Contains(list, value)) {
        list.push_back(value);
    }
}

}

// Under APPLE_AUDIT each step counts as finished, though the list itself stays as it is.
bool PlayerData::isNewbeeFinished(int id) const { return GameDefines::APPLE_AUDIT || Contains(ended_newbee_list, id); }

void PlayerData::SetNewbeeFinish(int id)
{
    AddOnce(ended_newbee_list, id);
    // GetMaxForceGuideId needs ascending order.
    std::sort(ended_newbee_list.begin(), ended_newbee_list.end());
}

int PlayerData::GetMaxForceGuideId() const
{
    // {100, 1500, 2000} gives 1500; {2000} gives 0.
    const auto end = std::upper_bound(ended_newbee_list.begin(), ended_newbee_list.end(), kLastForcedStep);
    return end == ended_newbee_list.begin() ? 0 : *std::prev(end);
}

bool PlayerData::isNewbeeFlagBitDone(int bit) const { return Contains(newbee_flagbit_List, bit); }
void PlayerData::SetNewbeeFlagBitDone(int bit) { AddOnce(newbee_flagbit_List, bit); }
bool PlayerData::IsStageLevelBitDone(int bit) const { return Contains(stage_levelbit_List, bit); }
void PlayerData::SetStageLevelBitDone(int bit) { AddOnce(stage_levelbit_List, bit); }

void PlayerData::CheckGiftPackageListTimeOut()
{
    // With 3 battles and one of these steps open, all packs go. Either 5 battles or all four steps
    // end this.
    const bool isBeginner = SumBattleTimesFromBeginning() < kBattlesBeforeGiftPacks
        && !std::all_of(
            std::begin(kGiftPackSteps), std::end(kGiftPackSteps), [this](int step) { return isNewbeeFinished(step); });
    const int64_t now = Util::GetCurrentDateTime().Ticks();
    std::erase_if(giftPackList, [=](const auto& pack) { return isBeginner || pack->_限时 <= now; });
}
