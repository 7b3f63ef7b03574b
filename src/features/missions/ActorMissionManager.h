#pragma once

#include "core/PlayerManager.h"
#include "features/missions/ReportQueue.h"
#include "net/requests/MissionRequests.h"

/// Reports the progress of the missions that let an animal grow.
class ActorMissionManager : public PlayerManager<ActorMissionManager> {
public:
    void RequestActorMissionUpdate(int missionId, int step, int param1, int param2)
    {
        _reports.Add({ missionId, step, param1, param2 });
    }
    void Update() override { _reports.Update(); }
    void SendReports() { _reports.Send(); }

private:
    ReportQueue _reports { NetManager::RequestActorMissionUpdate };
};
