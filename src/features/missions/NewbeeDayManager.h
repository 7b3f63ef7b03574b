#pragma once

#include "core/PlayerManager.h"

#include <string>

class DataNewbeeDayMission;

struct NewbeeDayMissionInfo {
    int step = 0;
    Maybe<const DataNewbeeDayMission> NewbeeDayMission;
};

/// The goals of a newcomer's first seven days.
class NewbeeDayManager : public PlayerManager<NewbeeDayManager> {
public:
    int GetDayFromCreateTime();
    int NewbeeDayStep(int missionId); // 0 for one that wasn't begun
    void RequestNewbeeDayMissionUpdate(int missionId, int step, int param1, int param2);
    Maybe<const NewbeeDayMissionInfo> GetDesInfo(); // the mission that is nearest to its end
    bool GetMissionCanGetAward();
    bool GetExtraCanGetAward();
    void UpdateExtraData(std::string_view text);
};
