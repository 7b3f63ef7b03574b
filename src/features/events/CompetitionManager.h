#pragma once

#include "core/PlayerManager.h"

/// The competition of seven days.
class CompetitionManager : public PlayerManager<CompetitionManager> {
public:
    bool IsCanGetScoreAward();
};
