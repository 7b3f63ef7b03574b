#pragma once

#include "screens/room/RoomUnit.h"

/// Where an owned unit can grow.
namespace RoomRedPoints {

bool Badges(const RoomUnit& unit);
bool LevelTab(const RoomUnit& unit);
/// Something to strengthen, to put on or to break through. It goes through the whole bag.
bool EquipmentTab(const RoomUnit& unit);
bool GrowthTab(const RoomUnit& unit);

}
