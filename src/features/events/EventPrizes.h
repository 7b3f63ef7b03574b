#pragma once

#include "base/Dict.h"
#include "core/EventParam.h"

#include <string>

/// Of `EID_GetLuckChestRes`.
struct Event_LuckChestCallBack : EventParam {
    Dict<int, int> dic; // counts by item
    std::string res;
};

/// Of `EID_ShowFuGet`: festival money that was won.
struct FuGetParam : EventParam {
    int count = 0;
};
