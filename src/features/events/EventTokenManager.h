#pragma once

#include "core/PlayerManager.h"

/// The passes of events.
class EventTokenManager : public PlayerManager<EventTokenManager> {
public:
    bool IsCanGetAward(int type); // 1 jade, 2 souls
};
