#pragma once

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

namespace Util {

bool CanToBeStrong(TobeStrongType type);
/// The way at a place of the priority list, 1 to 6, when there is something to gain there.
TobeStrongType GetStrongTypeBest(int position);

}
