/*
 * Holds the melee challenges with their progress and queues what the player adds to them. Reports
 * pass through the queue, which Update drives, while missionList is a public list that the queries
 * read directly.
 */
#pragma once

#include "core/PlayerManager.h"
#include "features/missions/ReportQueue.h"
#include "net/requests/ChallengeRequests.h"

class DataMeleeMission;

struct MeleeMissionInfo {
    Maybe<const DataMeleeMission> MissionData() const;

    int missionId = 0;
    int step = 0;
    bool isGet = false;
    DateTime refreshTime {};
};

/// The challenges of the melee.
class MeleeMissionManager : public PlayerManager<MeleeMissionManager> {
public:
    Maybe<const MeleeMissionInfo> GetInfo(int missionId) const;
    /// Those whose award isn't taken, finished or not.
    int GetCanGetCount() const;
    // Also true while missionList is empty.
    bool IsAllGetAward() const { return GetCanGetCount() == 0; }
    void RequestMeleeMissionUpdate(int missionId, int step, int param1) { _reports.Add({ missionId, step, param1 }); }
    void Update() override { _reports.Update(); }

    std::vector<MeleeMissionInfo> missionList;

private:
    // Built with the request that it uses to send its reports.
    ReportQueue _reports { NetManager::RequestUploadingMeleeMission };
};
