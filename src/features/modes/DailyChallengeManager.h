#pragma once

#include "core/Manager.h"

/// The stages that change every day.
class DailyChallengeManager : public SystemBasis<DailyChallengeManager> {
public:
    int battleStageId = 0;
};
