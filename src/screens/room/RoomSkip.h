#pragma once

#include "screens/room/RoomUnit.h"
#include "ui/framework/UIPanelOpenParamter.h"

#include <optional>

enum class TobeStrongType : int;

/// Opens the room on a unit's page.
struct UISkipToMyRoomParam : UIPanelOpenParamter {
    static constexpr int kOnlyRefresh = -10; // as `typeId`: the tree is drawn again a moment later

    int typeId = 0; // the animal of `OnlyCheckInfo`
    TobeStrongType type {};
};

struct RoomSkip {
    RoomUnit unit;
    int tab = 0;

    /// The first unit of the formation that can grow in the way asked for.
    static std::optional<RoomSkip> For(const UISkipToMyRoomParam& param);
};
