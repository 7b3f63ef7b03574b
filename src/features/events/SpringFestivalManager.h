#pragma once

#include "core/PlayerManager.h"

/// What a day of the festival rewards more highly.
enum class SpringFestivalPlay : int { None, JoinBattle, TrialTower, Adventure, DailyChange, All };

/// The festival at the turn of the lunar year.
class SpringFestivalManager : public PlayerManager<SpringFestivalManager> {
public:
    float GetSpringPlayParam(SpringFestivalPlay type); // the share by which today's rewards grow
    bool Notice();

    int extraBattleCount = 0; // more fights against a co-op boss today
};
