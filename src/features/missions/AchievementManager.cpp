/*
 * Turns duel events into queued reports, takes in the progress the server sends back, and shows a
 * banner for each achievement that progress completes. Events are matched to a table row and
 * merged by id before they go out on a timer. Answers feed two records: one per achievement, which
 * holds whether the award is taken, and one per category, which decides what is finished. Banners
 * compare new progress with a remembered baseline, so the baseline has to be in place before an
 * update arrives.
 */
#include "features/missions/AchievementManager.h"

#include "battle/modes/GameModes.h"
#include "core/EventManager.h"
#include "core/events/Missions.h"
#include "features/missions/MissionEvents.h"
#include "net/requests/MissionRequests.h"
#include "settings/GameConfige.h"
#include "tables/missions/MissionTables.h"
#include "util/LogManager.h"

#include <climits>

namespace {

Maybe<const DataAchievement> AchievementRow(int id) { return TableAchievement::Instance()[static_cast<uint32_t>(id)]; }

// Replays, wars, P2VE and modes that aren't versus add nothing.
bool BattleCountsForAchievements()
{
    const GameMode& mode = GameModes::Current();
    return !GameConfige::isReplay() && mode.versus && !mode.war && mode.type != GameType::P2VE;
}

// Merges reports of the same achievement, so steps 1, 1 and 3 for one id go out as a single entry
// of 5.
void SendCounts(const std::vector<RequestInfo>& reports)
{
    Dict<int, int> counts;
    for (const RequestInfo& report : reports) {
        counts[report.missionId] += report.step;
    }
    NetManager::RequestUpdateAchievemnetProgress(counts);
}

}

AchievementManager::AchievementManager()
    : _reports(SendCounts)
{
}

void AchievementManager::CheckSendMassage(AchievementType type, int count, int analysisID)
{
    if (!BattleCountsForAchievements()) {
        return;
    }
    for (const DataAchievement& row : TableAchievement::Instance().Values()) {
        // An empty analysis_list accepts any analysisID. Only the first matching row is reported,
        // because its whole category shares one counter.
        if (row.analysis_type == static_cast<int>(type)
            && (row.analysis_list.empty() || std::ranges::count(row.analysis_list, analysisID) > 0)) {
            _reports.Add({ .missionId = static_cast<int>(row.id), .step = count });
            return;
        }
    }
}

void AchievementManager::UpdateToCheckDisplayFinishDic(int id)
{
    if (const auto row = AchievementRow(id)) {
        // The whole category gets the progress of this one id as its baseline, so a single report
        // can raise banners for several of its rows.
        for (const DataAchievement* each : TableAchievement::Instance().GetAchieveItemByType(row->type)) {
            toCheckDisplayDic[static_cast<int>(each->id)] = _achievementIDDic.Get(id).progress;
        }
    }
}

void AchievementManager::UpdateAchievement(int id, int count, int isReward)
{
    const auto row = AchievementRow(id);
    if (!row) {
        return;
    }
    // A smaller count that arrives later can't lower the category's counter, though the record of
    // the id below takes it as it is.
    _achievementTypeDic[row->type] = std::max(_achievementTypeDic.Get(row->type), count);
    _achievementIDDic[id] = { count, isReward == 1 };
    // The first count of an id only sets the baseline. Without this, achievements completed long
    // ago would raise banners as soon as their progress is loaded.
    if (!toCheckDisplayDic.Contains(id)) {
        toCheckDisplayDic[id] = count;
    } else if (isReward != 1) {
        CheckDisplayFinish(id);
    }
}

// Needs an id that has a row, as the row is used unchecked; UpdateAchievement returns early for
// others.
void AchievementManager::CheckDisplayFinish(int id)
{
    const DataAchievement& row = *AchievementRow(id);
    const int progress = _achievementIDDic.Get(id).progress;
    // Only the step across the goal counts: with a goal of 10, going from 8 to 11 queues a banner.
    // The baseline then becomes 11, so the next update doesn't queue it again.
    if (toCheckDisplayDic.Get(id) < row.analysis_count && progress >= row.analysis_count && row.isActive > 0) {
        toCheckDisplayDic[id] = progress;
        toDisplayList.push_back(id);
    }
}

void AchievementManager::Update()
{
    constexpr float kSendEvery = 2; // seconds
    const float seconds = MissionFrameTime();
    ShowNextBanner(seconds);
    sendTimer += seconds;
    if (sendTimer > kSendEvery) {
        sendTimer = 0;
        SendReports();
    }
}

void AchievementManager::ShowNextBanner(float seconds)
{
    constexpr float kBannerLasts = 4;
    // One banner at a time: the next waits until the timer is negative again.
    if (timer < 0 && !toDisplayList.empty()) {
        auto reached = MakePtr<Event_ReachAchieve>();
        reached->id = toDisplayList.front();
        toDisplayList.erase(toDisplayList.begin());
        EventManager::Instance().SendEvent(EID_ReachAchieve, reached);
        timer = 0;
    }
    if (timer >= 0) {
        // At 3.9 seconds a frame of 0.2 reaches 4.1 and ends the banner; the next one starts a
        // frame later at the earliest.
        timer = timer + seconds >= kBannerLasts ? -1 : timer + seconds;
    }
}

int AchievementManager::GetAchievementProgress(int id) const
{
    const auto row = AchievementRow(id);
    return row ? _achievementTypeDic.Get(row->type) : 0;
}

bool AchievementManager::GetIsAchievementFinish(int id) const
{
    const auto row = AchievementRow(id);
    if (!row) {
        LogManager::LogError("TableAchievement data is null : " + ToText(id));
        return false;
    }
    // Measured by the category's counter: at 50, the rows with goals of 10 and 50 are finished and
    // one of 100 isn't.
    return row->isActive > 0 && GetAchievementProgress(id) >= row->analysis_count;
}

bool AchievementManager::GetCanAchievementGetAward(int id) const
{
    const auto info = _achievementIDDic.Find(id);
    return info && !info->isReward && GetIsAchievementFinish(id);
}

bool AchievementManager::GetAchievementCanGetAward(int type) const
{
    return std::ranges::any_of(TableAchievement::Instance().GetAchieveItemByType(type),
        [this](const DataAchievement* row) { return GetCanAchievementGetAward(static_cast<int>(row->id)); });
}

int AchievementManager::GetCanGetRewardAchievementCount() const
{
    int count = 0;
    for (const auto& category : TableAchievement::Instance().GetAchieveDic()) {
        // Adds a bool, so a category with several waiting awards still counts once.
        count += GetAchievementCanGetAward(category.key);
    }
    return count;
}

int AchievementManager::GetFinishedAchieveCount() const
{
    return static_cast<int>(std::ranges::count_if(TableAchievement::Instance().Values(),
        [this](const DataAchievement& row) { return GetIsAchievementFinish(static_cast<int>(row.id)); }));
}

int AchievementManager::GetCurrentProgressingAchievement(int type) const
{
    // Stays INT_MIN if the category has no rows, so callers must not take the result for a valid
    // id unchecked.
    int id = INT_MIN;
    for (const DataAchievement* row : TableAchievement::Instance().GetAchieveItemByType(type)) {
        id = static_cast<int>(row->id);
        if (!IsAchievementClaimed(id)) {
            break;
        }
    }
    return id;
}

AchievementManager::Standing AchievementManager::GetStanding() const
{
    Standing standing;
    for (const DataAchievement& row : TableAchievement::Instance().Values()) {
        standing.points += IsAchievementClaimed(static_cast<int>(row.id)) ? row.point : 0;
    }
    const auto levels = TableAchieveExp::Instance().Values();
    // Row 0 is skipped. With sums of 100 and 250 in rows 1 and 2, 120 points pass the first
    // threshold and stop at level 2 with threshold 250; exactly 100 points also give level 2.
    for (size_t i = 1; i < levels.size() && standing.threshold <= standing.points; ++i) {
        standing.level = static_cast<int>(i);
        standing.threshold = levels[i].sum_exp;
    }
    return standing;
}
