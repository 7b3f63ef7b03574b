#pragma once

#include "core/player/UnitData.h"

/// What there is to do with equipment and its gems.
namespace Util {

// --- the whole formation; the first two are remembered in `DataCache`

bool IsUnitEquipStrong();
bool IsShowEquipBreakRedPoint();
bool IsUnitEquipGet();
bool IsUnitEquipWash();

// --- one piece

bool CheckEquipWear(int part, const GoodList& wearList);
bool CanStrongEquip(const Ptr<GoodData>& equip);
bool CheckEquipWash(const GoodData& equip);
bool IsShowUnitEquipBreakRedPoint(const NewUnitData& unit);
bool IsEnoughBreakWear(const GoodData& equip);
bool IsEnoughBreakCost(const GoodData& equip);
/// What a break-through of the item may use up.
GoodList GetBreakEquipList(const GoodData& equip);
/// Whether a better gem than the one in the slot is there; 0: the slot is empty.
bool GetShowGemRed(int id, const GoodList& canInlayGemList);

}
