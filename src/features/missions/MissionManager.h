#pragma once

#include "core/Manager.h"

/// The missions of the day.
class MissionManager : public SystemBasis<MissionManager> {
public:
    void UpdateDailyMission(int type, int step, int param);
    bool IsGetedLivenessById(int id);
};
