#pragma once

#include "base/Lists.h"

#include <array>

/// Equipment and gems.
namespace GameDefines {

inline constexpr int32_t DataEquipType = 27; // item type of equipment
inline constexpr int32_t EquipPieceItemType = 71; // item type of equipment pieces
inline constexpr int32_t equipWearLevel = 0; // below this unit level equipment and ability rate do not count
inline constexpr int32_t EquipBreakUnlockLevel = 30; // level at which equipment break-through opens
inline Ints equipInlayUnlock; // levels at which the gem slots unlock
inline Ints equipOneKeyBreakUnlockArr = { 50, 8 }; // one-key equipment break-through: [player level, VIP level] needed
/// Language ids of the eight equipment part names.
inline constexpr std::array EquipPartNameArr = { 450364, 450365, 450366, 450367, 450368, 450369, 450370, 450371 };
inline constexpr std::array EquipStoneItemArr = { 81112, 81113 }; // item ids of the strengthening and washing stones
inline constexpr std::array EquipStoneIdArr = { 81112, 81113 }; // the same
inline constexpr int32_t WashStoneType = 28; // item type of wash stones
inline constexpr int32_t StrongStoneType = 29; // item type of strengthening stones
inline Ints EquipWashMoneyCost = { 3000, 30000, 300000 }; // equipment washing cost in gold, by lock count
inline Ints EquipWashRMBCost = { 0, 150, 600 }; // equipment washing cost in diamonds, by lock count
inline Ints EquipWashStoneCost = { 0, 5, 20 }; // equipment washing cost in washing stones, by lock count

inline constexpr int32_t GemItemType = 46; // item type of gems
inline FloatLists GemMakeList; // gem compounding parameters: one float group per entry
struct GemWishParamInfo {
    Ints limitLevel;
    float addRatio = 0;
    int32_t remainTime = 0;
    Ints payCost;
};
inline GemWishParamInfo LowWishParam; // gem wish, low tier
inline GemWishParamInfo MiddleWishParam; // gem wish, middle tier
inline GemWishParamInfo HighWishParam; // gem wish, high tier

}
