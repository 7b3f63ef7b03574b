#pragma once

#include "base/Geometry.h"
#include "battle/Forward.h"
#include "engine/object/Node.h"

#include <optional>
#include <string>
#include <vector>

/// What a battle asks of managers and screens that aren't written yet. An operation goes from here, with its callers,
/// once its owner is there.
namespace Neighbours {

/// RescueModeManager: the event of the rescue map that is being fought.
struct RescueMode {
    struct Event {
        int posId = 1;
        int eventId = 0;
        std::string extraParam;
    };
    std::vector<int> buffList;
    std::vector<int> hurtList; // real ids of units that were hurt before
    int pagerUseCount = 0;
    int FireRainTurns = 0;
    std::optional<Event> currentInfo;
};
RescueMode& Rescue();

int CurrentBatttleID(); // TrialTowerManager
bool OtherWorldBossIsHere(); // UI_WorldPvBoss: UnlockOtherWorldBoss and BeingOtherWorldBoss
int SubPlayerID(); // P2VEData::my2VERoomData; below 1: no partner
bool HasPassedFirstCoopStage(); // P2VEData::passDic
void ChangeFlower(Node& knot, int level); // DazuihuaChangeTexture::ChangeStrength below the knot

}
