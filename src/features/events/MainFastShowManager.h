#pragma once

#include "core/Manager.h"

enum class MainFastType : int { Melee = 1, Rescue, Trial, Rank, Adventure, AdventureSweep };

/// Decides which shortcuts and offers the home screen brings up.
class MainFastShowManager : public SystemBasis<MainFastShowManager> {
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
};
