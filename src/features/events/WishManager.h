#pragma once

#include "core/Manager.h"

/// The wish pool and its tasks.
class WishManager : public SystemBasis<WishManager> {
public:
    bool EnablePickUpRewards();
};
