#pragma once

#include "core/PlayerManager.h"

enum class MainFastType : int { Melee = 1, Rescue, Trial, Rank, Adventure, AdventureSweep };

/// Decides which shortcuts and offers the home screen brings up.
class MainFastShowManager : public PlayerManager<MainFastShowManager> {
public:
    bool CanFastShow(MainFastType type);
    bool IsEliteStageLose();
    void SetBeastLotteryFlagEnter(bool entered);
    void SetOwnRedEquip();
    void SetEliteStageLose(bool lost);
    void SetCurrentLoginIn(MainFastType type); // its screen was visited
    void SetCurrentDayIn(MainFastType type);
    void SetCurrentLoginChange(MainFastType type); // one of its battles was fought
    void SetCurrentDayChange(MainFastType type);
    void ResetCurrentLoginInData();
    void ResetCurrentLoginChangeData();
    void SetTodayFirstEnterTime();
    void SetOneKeyStrongEquip(bool done);
    void SetCristalShopFlagEnter(bool entered);
    void SetHeroCallFlagEnter(bool entered);
    void SetTreasureShopFlagEnter(bool entered);
    void SetGVGShopFlagEnter(bool entered);

    // what may still come up after this login
    bool isEnterGame = false;
    bool isEnterGame_Sign = false;
    bool isEnterGame_Spring = false;
    bool isEnterGame_Active = false;
    bool isEnterGame_MainUIAds = false;
    bool isEnterGame_SmallCard = false;
    bool isEnterGame_BigCard = false;
};
