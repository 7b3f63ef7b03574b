#pragma once

#include "net/ActionParam.h"

/// Small services around the player's possessions.
class UserService {
public:
    /// Opens packs whose content the player has chosen. The callback's value tells whether that worked.
    static void UseSelectableItem(int packID, int packCount, std::string_view items, ActionCallback callback);
    static void PickHair(bool showGet, bool isGuide);
};
