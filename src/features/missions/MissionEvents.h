#pragma once

#include "core/EventParam.h"

/// The daily missions or their chests have changed.
struct EventMissionParam : EventParam {
    explicit EventMissionParam(int type)
        : type(type)
    {
    }

    int type; // 0 all of it, 1 progress, 2 an award was taken
};

struct EventParamAchievement : EventParam {
    int type = 0; // the category of the first that has changed
};

struct Event_ReachAchieve : EventParam {
    int id = 0;
};
