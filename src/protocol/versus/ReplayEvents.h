/*
 * Tells listeners which list of replays to redraw, the player's own or the world's.
 */
#pragma once

#include "core/EventParam.h"

/// `EID_UpdateReplays`
struct EventParamReplayUpdate : EventParam {
    enum List : int { Own = 0, World = 1 };

    explicit EventParamReplayUpdate(int type)
        : replay_type(type)
    {
    }

    int replay_type;
};
