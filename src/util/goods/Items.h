#pragma once

#include "core/player/GoodData.h"

#include <string>

namespace Util {

/// How many of an item the player has.
int GetGoodCountByItemId(int itemId);
/// The player's goods of an item type, in the bag's order.
GoodList GetGoodListByType(int type);
/// An item that can be used straight from the bag, `count` of it at once.
bool IsCanGoodUse(int itemId, int count);
/// Whether the player may use a function, an `UnLockType`.
bool IsUnlockFunction(int type);
/// Long enough in the player's hands to be sold on.
bool IsCanBoursePut(const Ptr<GoodData>& good);

// --- selectable gifts: an item of this type lets the player choose, in one of these ways

bool IsSelectableGift(int itemType);
bool IsNeedToSelectGift(int itemType, int selectType);
bool IsNeedToSelectGet(int itemType, int selectType);
bool IsNeedToPassivityBox(int itemType, int selectType);
bool IsNeedToSelectRandomProp(int itemType, int selectType);
bool IsNeedToSelectAll(int itemType, int selectType);
bool IsNeedToRandomBox(int itemType, int selectType);
bool IsNeedToSelectLimitBox(int itemType, int selectType);
bool IsNeedToRandomLimitBox(int itemType, int selectType);
bool IsMultipleRandomGift(int itemType, int selectType);

}
