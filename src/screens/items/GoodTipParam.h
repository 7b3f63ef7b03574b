#pragma once

#include "core/player/GoodData.h"

/// What the tip of an owned good shows.
struct GoodTipParam {
    Ptr<GoodData> good;
};
