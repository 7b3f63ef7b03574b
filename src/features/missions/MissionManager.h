#pragma once

#include "core/PlayerManager.h"

/// The missions of the day.
class MissionManager : public PlayerManager<MissionManager> {
public:
    bool IsCanGetMissoinAward();
    bool IsCanGetLivenessAward();
    bool IsCanGetMainMissionAward();
    void UpdateDailyMission(int type, int step, int param);
    bool IsGetedLivenessById(int id);
};
