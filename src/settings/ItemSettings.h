#pragma once

#include "base/Lists.h"

/// Items that the code knows by id or type, and what using them gives.
namespace GameDefines {

inline constexpr int32_t ExpItem = 100001; // item id of experience
inline constexpr int32_t HairItemId = 80053; // item id of hair (pet shop currency)
inline constexpr int32_t AchieveCoinItemId = 80057; // item id of the achievement coin
inline constexpr int32_t PagerId = 81114; // item id of the rescue pager
inline constexpr int32_t BoneId = 81115; // item id of bones
inline constexpr int32_t GearId = 81116; // item id of gears
inline constexpr int32_t BreakStoneId = 81118; // item id of break stones
inline constexpr int32_t GoldCurId = 81129; // item id of the gold currency shown in the currency bar
inline constexpr int32_t SecondCDItemId = 81121; // item id of the chest time-skip item
inline constexpr int32_t MagicCrystalItemId = 81126; // item id of the magic crystal
inline constexpr int32_t SoulItemId = 81128; // item id of hero souls
inline constexpr int32_t TianYunItemId = 81137; // item id shown with the lucky award
inline constexpr int32_t CatCoin = 81138; // item id of the cat coin
inline constexpr int32_t TrialSweepItemId = 290002; // item id of the trial sweep ticket

inline constexpr int32_t VIPMedalItemType = 62; // item type of VIP medals
inline constexpr int32_t SummonItemType = 50; // item type of summon items
inline constexpr int32_t BreakSandItemType = 53; // item type of break sand
inline constexpr int32_t MoneySandItemType = 59; // item type of money sand
inline constexpr int32_t BentoItemType = 61; // item type of lunch boxes
inline constexpr int32_t ExpSandItemType = 68; // item type of experience sand
inline constexpr int32_t SoulVigorItemType = 51; // item type of soul vigour items

inline int32_t SecondCDUse = 0; // seconds one chest time-skip item removes
inline int32_t UserSandLimitStage = 0; // stage after which break sand can be used
inline IntLists BreakSandList; // break-sand items: one [a, b, c] group per entry
inline Floats BreakSandProtectArr; // break-sand protection factors
inline IntLists MoneySandList; // money-sand items: one [a, b, c] group per entry
inline Floats MoneySandProtectArr; // money-sand protection factors
inline Floats BreakStoneAwardArr; // break stones awarded to the role
inline Floats SweepStoneAwardArr = { 0.05f, 2 }; // break stones awarded by sweeps: [share, count]
inline int32_t MagicCoinMaxLimit = 0; // magic coin limit
inline IntLists SelectLimitBoxParam; // limited selectable boxes: one group per box

}
