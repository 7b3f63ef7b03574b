#pragma once

#include "core/Manager.h"

/// The stages that change every day.
class DailyChallengeManager : public SystemBasis<DailyChallengeManager> {
public:
    bool IsShowRedPoint();

    int battleStageId = 0;
};
