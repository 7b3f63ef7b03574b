#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

/// Ways to grow that the result screens recommend.
enum class TobeStrongType : int {
    None = 0,
    Level = 1,
    Star = 2,
    EquipGet = 3,
    EquipStrong = 4,
    EquipWash = 5,
    MagicStone = 6,
    OnlyCheckInfo = 7,
};

/// Opens the room on a unit's page.
struct UISkipToMyRoomParam : UIPanelOpenParamter {
    static constexpr int kOnlyRefresh = -10; // as `typeId`: the tree is drawn again a moment later

    int typeId = 0; // the animal of `OnlyCheckInfo`
    TobeStrongType type {};
};

namespace Util {

bool CanToBeStrong(TobeStrongType type);
/// The way at a place of the priority list, 1 to 6, when there is something to gain there.
TobeStrongType GetStrongTypeBest(int position);

}
