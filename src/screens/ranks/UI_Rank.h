#pragma once

#include "protocol/Forward.h"
#include "ui/framework/UIPanelOpenParamter.h"

/// The rankings.
class UI_Rank {
public:
    static inline double last_request_topplayers = 0;
};
