#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

enum class OpenRankType : int { start, passMyRoom, skipByTrialTower };

/// Where the rankings were opened from.
struct UIOpenRankParamter : UIPanelOpenParamter {
    OpenRankType openType = OpenRankType::start;
};
