#pragma once

#include "core/PlayerManager.h"

/// Missions that belong to one animal.
class ActorMissionManager : public PlayerManager<ActorMissionManager> {
public:
    void RequestActorMissionUpdate(int missionId, int step, int param1, int param2);
};
