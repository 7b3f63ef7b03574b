#pragma once

#include "features/room/StrongWays.h"
#include "screens/room/RoomUnit.h"

#include <optional>

struct RoomSkip {
    RoomUnit unit;
    int tab = 0;

    /// The first unit of the formation that can grow in the way asked for.
    static std::optional<RoomSkip> For(const UISkipToMyRoomParam& param);
};
