/*
 * Keeps the tutorial's progress as plain lists of numbers. ended_newbee_list must stay in
 * ascending order, because SetNewbeeFinish and GetMaxForceGuideId use binary search on it; the
 * other lists keep the order of arrival.
 */
#include "core/player/PlayerTutorial.h"
#include "settings/GameDefines.h"

namespace {

constexpr int kLastForcedStep = 1500;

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

bool PlayerTutorial::isNewbeeFinished(int id) const
{
    // With APPLE_AUDIT set, every step counts as done, though none is added to the list.
    return GameDefines::APPLE_AUDIT || Contains(ended_newbee_list, id);
}

void PlayerTutorial::SetNewbeeFinish(int id)
{
    if (const auto place = std::ranges::lower_bound(ended_newbee_list, id);
        place == ended_newbee_list.end() || *place != id) {
        ended_newbee_list.insert(place, id);
    }
}

int PlayerTutorial::GetMaxForceGuideId() const
{
    // Finds the first step above 1500 and takes the one before: {100, 1500, 1600} gives 1500. With
    // no step up to 1500 the result is 0.
    const auto end = std::upper_bound(ended_newbee_list.begin(), ended_newbee_list.end(), kLastForcedStep);
    return end == ended_newbee_list.begin() ? 0 : *std::prev(end);
}

bool PlayerTutorial::isNewbeeFlagBitDone(int bit) const { return Contains(newbee_flagbit_List, bit); }
void PlayerTutorial::SetNewbeeFlagBitDone(int bit) { AddOnce(newbee_flagbit_List, bit); }
bool PlayerTutorial::IsStageLevelBitDone(int bit) const { return Contains(stage_levelbit_List, bit); }
void PlayerTutorial::SetStageLevelBitDone(int bit) { AddOnce(stage_levelbit_List, bit); }

void PlayerTutorial::UpdateTutorialAward(std::string_view tutorialAwardStr)
{
    if (tutorialAwardStr.empty()) {
        return;
    }
    tutorialAwardList.clear();
    for (const std::string_view piece : Text::SplitViews(tutorialAwardStr, ',')) {
        if (const auto id = ParseNumber<int>(piece)) {
            tutorialAwardList.push_back(*id);
        }
    }
}
