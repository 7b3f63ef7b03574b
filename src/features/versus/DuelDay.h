#pragma once

#include "core/PlayerManager.h"
#include "util/Time.h"

/// Only a login and the results of duels tell the day's counts of them. When the day turns, wherever the player is,
/// they begin anew here.
class DuelDay : public PlayerManager<DuelDay> {
public:
    DuelDay();
    void OnCountsTold() { _day = Util::GameDay(); }

private:
    void Ticking();

    DateTime _day = Util::GameDay();
};
