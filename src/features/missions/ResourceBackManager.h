#pragma once

#include "core/PlayerManager.h"

/// Missed rewards that can be bought back.
class ResourceBackManager : public PlayerManager<ResourceBackManager> {
public:
    bool HasAllDiamondBuyAndNoDatas(); // nothing is left to buy back
};
