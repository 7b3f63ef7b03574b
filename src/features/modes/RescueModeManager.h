#pragma once

#include "core/FormationData.h"
#include "core/Manager.h"
#include "protocol/Forward.h"

#include <optional>
#include <string>
#include <vector>

/// The rescue map and the event of it that is being fought.
class RescueModeManager : public SystemBasis<RescueModeManager> {
public:
    struct Event {
        int posId = 1;
        int eventId = 0;
        int subId = 0;
        std::string extraParam;
    };

    Ptr<FormationData> GetRescueFormation();
    bool IsHurtTempActor(int actorID, int level, int stars);
    std::string RescueSpoils(); // "item id,count;…" of the current event
    void AddRescueResult(ActionParam& event); // for the statistics

    std::vector<int> buffList;
    std::vector<int> hurtList; // real ids of units that were hurt before
    int pagerUseCount = 0;
    int FireRainTurns = 0;
    int64_t loadRefreshTime = 0; // ticks until which losses count
    std::optional<Event> currentInfo;
};
