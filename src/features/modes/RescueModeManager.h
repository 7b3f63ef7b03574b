#pragma once

#include "core/PlayerManager.h"
#include "core/player/FormationData.h"
#include "protocol/Forward.h"

#include <optional>
#include <string>
#include <vector>

/// The rescue map and the event of it that is being fought.
class RescueModeManager : public PlayerManager<RescueModeManager> {
public:
    bool IsClickRescueMode();
    struct Event {
        int posId = 1;
        int eventId = 0;
        int subId = 0;
        std::string extraParam;
    };

    Ptr<FormationData> GetRescueFormation();
    bool IsHurtTempActor(int actorID, int level, int stars);
    bool isNotCanChallenge();
    bool IsCanGetBossAward();

    std::vector<int> buffList;
    std::vector<int> hurtList; // real ids of units that were hurt before
    int pagerUseCount = 0;
    int FireRainTurns = 0;
    int64_t loadRefreshTime = 0; // ticks until which losses count
    std::optional<Event> currentInfo;
    bool battleResult = false; // of the last battle
    int money = 0;
    bool isGetBossAward = false;
    int64_t nextRefreshTime = 0; // ticks
};
