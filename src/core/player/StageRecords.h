#pragma once

#include "base/DateTime.h"
#include "core/player/PlayerStages.h"

struct PlayerStages::StageData {
    int id = 0;
    std::vector<int> stars; // three, each 1 once it was earned
    int replayCD = 0;
    int fightSweepCount = 0;
    int eliteBuyCount = 0;
    int replayTimes = 0;
    DateTime replayLocalEndTime, replayLocalStartTime;

    int TodaySweepedCount() const { return fightSweepCount - eliteBuyCount; }
};

struct PlayerStages::StageInfo {
    int curHangUpStageID = 0;
    DateTime startHangUpDataTime;
    Dict<int, Ptr<StageData>> stageDic;
    Dict<int, int> BumpsReduceDic;
    int commonMaxStageId = 0, commonMaxThreeId = 0; // the highest passed, the highest with three stars
    int eliteMaxStageId = 0, eliteMaxThreeId = 0;
};

/// An item and its amount, to be shown to the player.
struct PlayerStages::RewardData {
    int item_id = 0;
    int num = 0;
};
