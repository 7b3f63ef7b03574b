#pragma once

#include "core/player/GoodData.h"
#include "screens/room/UnitPage.h"

/// What the chosen unit wears.
class EquipmentPage final : public UnitPage {
public:
    /// A free or a better piece is there for a part.
    static bool CheckEquipWearRedPoint(int part, const GoodList& wearList);
    static bool CheckEquipStrongRedPoint(const Ptr<GoodData>& equip);
};
