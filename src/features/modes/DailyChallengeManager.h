#pragma once

#include "core/PlayerManager.h"

/// The stages that change every day.
class DailyChallengeManager : public PlayerManager<DailyChallengeManager> {
public:
    bool IsShowRedPoint();

    int battleStageId = 0;
};
