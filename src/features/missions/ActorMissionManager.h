#pragma once

#include "core/Manager.h"

/// Missions that belong to one animal.
class ActorMissionManager : public SystemBasis<ActorMissionManager> {
public:
    void RequestActorMissionUpdate(int missionId, int step, int param1, int param2);
};
