#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

/// A player's profile.
class UI_PlayerInformation {
public:
    static Ptr<UIPanelOpenParamter> PlayerInfoParam(); // of the visited friend, else of the player
};
