#pragma once

#include "core/Manager.h"

/// Decides which shortcuts and offers the home screen brings up.
class MainFastShowManager : public SystemBasis<MainFastShowManager> {
public:
    bool CanFastShow(int type);
    void PopUpAtHome();
    bool IsEliteStageLose();
    void SetBeastLotteryFlagEnter(bool entered);
    void SetOwnRedEquip();
};
