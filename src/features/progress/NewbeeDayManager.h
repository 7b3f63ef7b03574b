#pragma once

#include "core/Manager.h"

#include <string>

/// The goals of a newcomer's first seven days.
class NewbeeDayManager : public SystemBasis<NewbeeDayManager> {
public:
    int GetDayFromCreateTime();
    int NewbeeDayStep(int missionId); // 0 for one that wasn't begun
    void RequestNewbeeDayMissionUpdate(int missionId, int step, int param1, int param2);
    std::string GetNearestNewbeeGoal(); // with its progress
    bool NewbeeDayNotice();
};
