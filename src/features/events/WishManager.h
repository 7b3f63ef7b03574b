#pragma once

#include "core/PlayerManager.h"

/// The wish pool and its tasks.
class WishManager : public PlayerManager<WishManager> {
public:
    bool EnablePickUpRewards();
};
