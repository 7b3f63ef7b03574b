/*
 * Looks up melee challenges by id and counts those whose award isn't taken. Both walk the whole
 * missionList, and an unknown id gives nullptr.
 */
#include "features/missions/MeleeMissionManager.h"

#include "net/requests/ChallengeRequests.h"
#include "tables/missions/NewcomerTables.h"

Maybe<const DataMeleeMission> MeleeMissionInfo::MissionData() const
{
    return TableMeleeMission::Instance()[static_cast<uint32_t>(missionId)];
}

Maybe<const MeleeMissionInfo> MeleeMissionManager::GetInfo(int missionId) const
{
    const auto found = std::ranges::find(missionList, missionId, &MeleeMissionInfo::missionId);
    return found == missionList.end() ? nullptr : &*found;
}

int MeleeMissionManager::GetCanGetCount() const
{
    // Looks at isGet alone, so a challenge that is still under way counts too.
    return static_cast<int>(std::ranges::count(missionList, false, &MeleeMissionInfo::isGet));
}
