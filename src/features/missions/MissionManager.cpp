/*
 * Reports what the player does towards the daily missions and answers which missions and chests
 * have an award waiting. Progress goes to the server, and the lists here aren't changed by it.
 * Finished daily missions give liveness once their award is taken, and liveness in turn opens the
 * chests.
 */
#include "features/missions/MissionManager.h"

#include "core/MissionType.h"
#include "features/UnLockType.h"
#include "net/requests/MissionRequests.h"
#include "settings/GameConfige.h"
#include "tables/missions/MissionTables.h"
#include "util/Witness.h"
#include "util/goods/Items.h"

namespace {

// Serves daily and main missions alike, as both have Finished() and isGetAward.
constexpr auto kAwardWaits = [](const auto& mission) { return mission.Finished() && !mission.isGetAward; };

}

Maybe<const DataMissionNew> MissionInfo::MissionData() const
{
    return TableMissionNew::Instance()[static_cast<uint32_t>(missionId)];
}

bool MissionInfo::Finished() const { return MissionData() && step >= MissionParam::Count(MissionData()->paramList); }

Maybe<const DataMissionMain> MainMissionInfo::MissionData() const
{
    return TableMissionMain::Instance()[static_cast<uint32_t>(missionId)];
}

int MainMissionInfo::Target() const
{
    const auto row = MissionData();
    // The goal is the second value: {7, 20} gives 20. A missing row or a shorter list gives 0,
    // which any step from 0 up reaches, so Finished() checks for the row as well.
    return row && row->missionParam.size() > 1 ? row->missionParam[1] : 0;
}

void MissionManager::UpdateDailyMission(int type, int step, int param)
{
    constexpr size_t kAccepted = 2, kMostAccepted = 2; // the place of the parameters that count, and their number
    // In a guild battle only the guild war itself counts; other deeds aren't even synced.
    if (GameConfige::_gameType == GameType::GuildBattle && MissionType(type) != MissionType::GuildWar) {
        return;
    }
    // Has to come before the unlock check, so that this progress is sent even while the daily
    // missions are still locked.
    NetManager::SyncTaskProgress(type, step, param, false);
    if (!Util::IsUnlockFunction(UnLockType::Mission)) {
        return;
    }
    for (const MissionInfo& mission : GetMissionListByType(type)) {
        // The row can be used unchecked, because GetMissionListByType leaves out missions without
        // one.
        const IntLists& cell = mission.MissionData()->paramList;
        if (mission.Finished()) {
            continue;
        }
        // Without a third list the mission takes any parameter, and 0 is sent in its place.
        if (cell.size() <= kAccepted) {
            // Sends the step that was added, not the new total.
            NetManager::RequestUpdateDailyMission(kReport, mission.missionId, step, 0);
        } else if (cell[kAccepted].size() <= kMostAccepted && std::ranges::count(cell[kAccepted], param) > 0) {
            // With {3, 5} as the third list, parameter 5 is reported and 4 isn't. A list of more
            // than two values reports nothing.
            NetManager::RequestUpdateDailyMission(kReport, mission.missionId, step, param);
        }
    }
}

// Works on a copy, so changes to the result don't reach missionList.
std::vector<MissionInfo> MissionManager::GetMissionListByType(int type) const
{
    std::vector<MissionInfo> found = missionList;
    std::erase_if(found, [type](const MissionInfo& mission) {
        return !mission.MissionData() || MissionParam::Kind(mission.MissionData()->paramList) != type;
    });
    return found;
}

Maybe<const MissionInfo> MissionManager::GetMissionInfo(int missionId) const
{
    const auto found = std::ranges::find(missionList, missionId, &MissionInfo::missionId);
    return found == missionList.end() ? nullptr : &*found;
}

int MissionManager::GetHaveGetCount() const
{
    return static_cast<int>(std::ranges::count_if(missionList, &MissionInfo::isGetAward));
}

bool MissionManager::IsCanGetMissoinAward() const { return Witness::Any(missionList, kAwardWaits); }

bool MissionManager::IsCanGetMissoinAwardById(int missionId) const
{
    const auto mission = GetMissionInfo(missionId);
    return mission && kAwardWaits(*mission);
}

bool MissionManager::IsCanGetMainMissionAward() const { return Witness::Any(mainMissionList, kAwardWaits); }

int MissionManager::GetCurrentLiveness() const
{
    int sum = 0;
    for (const MissionInfo& mission : missionList) {
        // Finished() has to be asked first: it is false without a row, which keeps the row from
        // being read when there is none.
        sum += mission.Finished() && mission.isGetAward ? mission.MissionData()->liveness : 0;
    }
    return sum;
}

bool MissionManager::IsGetedLivenessById(int livenessId) const
{
    return std::ranges::count(livenessList, livenessId) > 0;
}

bool MissionManager::IsCanGetLivenessById(int livenessId) const
{
    const auto chest = TableLiveness::Instance()[static_cast<uint32_t>(livenessId)];
    // Two claimed missions worth 30 and 20 open a chest that asks for 50. An unknown chest is
    // never open.
    return chest && !IsGetedLivenessById(livenessId) && GetCurrentLiveness() >= chest->liveness;
}

bool MissionManager::IsCanGetLivenessAward() const
{
    return Witness::Any(TableLiveness::Instance().Values(),
        [this](const DataLiveness& chest) { return IsCanGetLivenessById(static_cast<int>(chest.id)); });
}
