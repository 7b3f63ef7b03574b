#pragma once

#include "core/EventParam.h"

#include <vector>

/// `EID_UpdateHeroEggsResult`: what was in a chest of hero pieces.
struct EventParam_EggResults : EventParam {
    struct Result {
        int item_id = 0, item_type = 0;
        bool is_whole = false;
        int num = 0;
        bool opened = false;
    };
    std::vector<Result> results;
};
