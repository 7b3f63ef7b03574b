#pragma once

#include "base/Maybe.h"

struct GoodData;

/// What the tip of a good shows.
struct GoodTipParam {
    Ptr<GoodData> good;
};
