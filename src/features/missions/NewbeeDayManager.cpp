/*
 * Keeps track of the goals of a player's first days, which are grouped by day and type. Goals are
 * joined with their table rows on each query, and their scores add up towards extra awards. Two
 * sums must be kept apart: one of finished goals, which decides the extra awards, and one of goals
 * whose award is taken.
 */
#include "features/missions/NewbeeDayManager.h"

#include "core/player/PlayerProfile.h"
#include "net/requests/MissionRequests.h"
#include "settings/EventSettings.h"
#include "tables/missions/NewcomerTables.h"
#include "util/Time.h"
#include "util/text/ServerText.h"

Maybe<const DataNewbeeDayMission> NewbeeDayMissionInfo::NewbeeDayMission() const
{
    return TableNewbeeDayMission::Instance()[static_cast<uint32_t>(missionId)];
}

int NewbeeDayMissionInfo::Target() const
{
    // 0 without a row, which GetDesInfo takes as nothing left to do.
    return NewbeeDayMission() ? MissionParam::Count(NewbeeDayMission()->paramList) : 0;
}

int NewbeeDayManager::GetDayFromCreateTime() const
{
    const DateTime today = Util::GameDay();
    // Counted from 1: the day of creation is day 1, and a difference of two days gives day 3.
    return ToInt((today - Util::GetLogicRefreshTime(PlayerProfile::Instance().roleCreateTime)).TotalDays()) + 1;
}

Maybe<const NewbeeDayMissionInfo> NewbeeDayManager::GetMissionInfoById(int missionId) const
{
    const auto found = std::ranges::find(missionList, missionId, &NewbeeDayMissionInfo::missionId);
    return found == missionList.end() ? nullptr : &*found;
}

int NewbeeDayManager::NewbeeDayStep(int missionId) const
{
    const auto goal = GetMissionInfoById(missionId);
    // An unknown goal looks the same as one that hasn't been started.
    return goal ? goal->step : 0;
}

// Picks the unfinished goal that is closest to its target: 3 of 4 (0.75) wins over 5 of 10 (0.5).
// On a tie the earlier one in the list stays, and nullptr means that none is unfinished.
Maybe<const NewbeeDayMissionInfo> NewbeeDayManager::GetDesInfo() const
{
    const NewbeeDayMissionInfo* nearest = nullptr;
    // Below 0, so that a goal without any progress can still be chosen.
    double best = -1;
    for (const NewbeeDayMissionInfo& goal : missionList) {
        // The cast is needed, as integer division would make every unfinished goal 0. A goal
        // without a target counts as complete and is passed over.
        const double ratio = goal.Target() > 0 ? static_cast<double>(goal.step) / goal.Target() : 1;
        if (ratio < 1 && ratio > best) {
            best = ratio;
            nearest = &goal;
        }
    }
    return nearest;
}

std::vector<NewbeeDayMissionInfo> NewbeeDayManager::GetInfoListByDay(int day, int type) const
{
    std::vector<NewbeeDayMissionInfo> goals = missionList;
    std::erase_if(goals, [=](const NewbeeDayMissionInfo& goal) {
        const auto row = goal.NewbeeDayMission();
        // Goals without a row belong to no day. kAnyType turns off the filter by type but not the
        // one by day.
        return !row || row->unlockDay != day || (type != kAnyType && row->Type != type);
    });
    return goals;
}

bool NewbeeDayManager::GetDayCanGetAwardByType(int day, int type) const
{
    return std::ranges::any_of(
        GetInfoListByDay(day, type), [](const NewbeeDayMissionInfo& goal) { return goal.Finished() && !goal.isGet; });
}

void NewbeeDayManager::GetDayAwardList(int day, int type, int& hasGetCount, int& max) const
{
    // Both results are reset here, so callers needn't clear them, and a day without goals gives 0
    // of 0.
    hasGetCount = max = 0;
    for (const NewbeeDayMissionInfo& goal : GetInfoListByDay(day, type)) {
        hasGetCount += goal.Finished() && goal.isGet;
        ++max;
    }
}

int NewbeeDayManager::GetCurrentAchieveCount() const
{
    int score = 0;
    for (const NewbeeDayMissionInfo& goal : missionList) {
        // Adds scores, not goals, and doesn't ask whether the award is taken.
        score += goal.Finished() ? goal.NewbeeDayMission()->Score : 0;
    }
    return score;
}

int NewbeeDayManager::GetMissionGetCount() const
{
    int score = 0;
    for (const NewbeeDayMissionInfo& goal : missionList) {
        // Adds scores too, but only of goals whose award is taken; the row is checked because
        // isGet says nothing about it.
        score += goal.isGet && goal.NewbeeDayMission() ? goal.NewbeeDayMission()->Score : 0;
    }
    return score;
}

void NewbeeDayManager::UpdateExtraData(std::string_view text)
{
    // An empty text leaves the known list as it is; any other replaces it whole.
    if (!text.empty()) {
        extraList = ServerText::Numbers(text, ',', true);
    }
}

int NewbeeDayManager::GetExtraGetCount() const
{
    return static_cast<int>(std::ranges::count_if(extraList, [](int taken) { return taken > 0; }));
}

bool NewbeeDayManager::GetExtraCanGetAward() const
{
    const auto reached = [score = GetCurrentAchieveCount()](int limit) { return score >= limit; };
    // Compares numbers, not places: with limits of 10, 20 and 30, a score of 25 reaches two, so an
    // award waits while fewer than two are taken.
    return std::ranges::count_if(GameDefines::NewbeeDayExtraLimit, reached) > GetExtraGetCount();
}
