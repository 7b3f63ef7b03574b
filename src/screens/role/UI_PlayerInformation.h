#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

struct BeastInfo;
struct PropInfo;

/// A player's profile.
class UI_PlayerInformation {
public:
    static Ptr<UIPanelOpenParamter> PlayerInfoParam(); // of the visited friend, else of the player
    /// Below 0 when `a` is shown first.
    static int SortProp(const PropInfo& a, const PropInfo& b);
    static int SortBeast(const BeastInfo& a, const BeastInfo& b);
};
