#pragma once

#include "core/EventParam.h"
#include "core/player/StageRecords.h"

/// Of `EID_UpdateRankActivityList`.
struct RankParam : EventParam {
    bool onlyme = false; // only the player's own record was asked for
};

/// Of `EID_UpdateGainRewards_Laohuji`: what a pull of the slot machine has won.
struct Eventparam_LaohujiReward : EventParam {
    int type = 0; // the pool that paid: 1 is the common one
    std::vector<PlayerStages::RewardData> rewards; // none: the pull was refused
};
