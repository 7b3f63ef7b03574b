#pragma once

#include "base/Ref.h"
#include "core/EventParam.h"
#include "features/social/PlayerDisplayInfo.h"

/// `EID_SimpleInfomation`: what a player's small card shows.
struct Event_SimpleInfomation : EventParam {
    Ptr<PlayerDisplayInfo> info;
};
