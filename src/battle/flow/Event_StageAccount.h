#pragma once

#include "base/Maybe.h"
#include "core/EventParam.h"

#include <utility>
#include <vector>

/// `EID_StageAccount`: how a stage ended. Without it the screen shows that the server didn't answer.
struct Event_StageAccount : EventParam {
    int64_t sumMoney = 0; // before the battle
    int addMoney = 0;
    bool win = false;
    int scoreChange = 0;
    std::vector<int> stageScore; // for each target 1 when it was met
    bool isFirstPass = false;
    std::vector<std::pair<int, int>> sweepAwardList; // item id, count

    /// The won stage that waits until the player has seen the soul he found in it. Nothing without an answer.
    static Ptr<Event_StageAccount> BehindSoul();
};

/// In its place after a floor of the tower or a daily challenge, and after a rescue.
struct Event_TrialTower : EventParam {
    bool win = false;
    std::vector<std::vector<int>> awardList; // item id, count
};
struct Event_Rescue : EventParam {
    bool win = false;
    int hurtCount = 0;
};
