/*
 * Gives the shortcut manager bodies that call PENDING() and keep nothing of what they are passed.
 * Some of these functions are also defined in MainFastShowManager.cpp, so a program can link only
 * one of the two files.
 */
#include "features/home/MainFastShowManager.h"

#include "core/Pending.h"

bool MainFastShowManager::CanFastShow(MainFastType type)
{
    PENDING();
    // The answer depends on the type alone: Adventure gives true, and the rest, AdventureSweep
    // included, give false.
    return type == MainFastType::Adventure; // there is always another stage
}
// What PENDING() yields is the result here, so it has to convert to bool.
bool MainFastShowManager::IsEliteStageLose() { return PENDING(); }
void MainFastShowManager::SetBeastLotteryFlagEnter(bool) { PENDING(); }
void MainFastShowManager::SetOwnRedEquip() { PENDING(); }
void MainFastShowManager::SetEliteStageLose(bool) { PENDING(); }
void MainFastShowManager::SetCurrentLoginIn(MainFastType) { PENDING(); }
void MainFastShowManager::SetCurrentDayIn(MainFastType) { PENDING(); }
void MainFastShowManager::SetCurrentLoginChange(MainFastType) { PENDING(); }
void MainFastShowManager::SetCurrentDayChange(MainFastType) { PENDING(); }
void MainFastShowManager::ResetCurrentLoginInData() { PENDING(); }
void MainFastShowManager::ResetCurrentLoginChangeData() { PENDING(); }
void MainFastShowManager::SetTodayFirstEnterTime() { PENDING(); }
void MainFastShowManager::SetOneKeyStrongEquip(bool) { PENDING(); }
void MainFastShowManager::SetCristalShopFlagEnter(bool) { PENDING(); }
void MainFastShowManager::SetHeroCallFlagEnter(bool) { PENDING(); }
void MainFastShowManager::SetTreasureShopFlagEnter(bool) { PENDING(); }
void MainFastShowManager::SetGVGShopFlagEnter(bool) { PENDING(); }
