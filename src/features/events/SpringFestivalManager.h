#pragma once

#include "core/PlayerManager.h"
#include "features/events/spring/SpringPlays.h"

#include <vector>

/// The festival at the turn of the lunar year: what the server has told of its monster and its pass, and today's bonus.
class SpringFestivalManager : public PlayerManager<SpringFestivalManager> {
public:
    static constexpr int kFirecracker = 80061; // the item that hits the monster

    /// From 1, in spans of 24 hours from the festival's start; 0 while it doesn't run.
    int tokenDays() const;
    SpringFestivalPlay GetSpringType() const;
    float GetSpringPlayParam(SpringFestivalPlay type) const; // the share by which today's rewards grow
    bool MonsterNotice() const; // he can be hit, or a task's award waits
    bool PassNotice() const; // a day's reward waits
    bool Notice() const;

    /// Keeps the festival's music to the festival's screens.
    void Update() override;

    bool bUnlockToken = false;
    std::vector<int> freeGainAwardList, advancedGainAwardList; // rows of the pass that are taken
    int curMonsterId = 0, hurtDamage = 0;
    int extraBattleCount = 0; // more fights against a co-op boss today
    bool atSpringPanel = false; // the hub is open, though perhaps covered

private:
    float _checkTime = 0;
};
