#pragma once

#include "core/PlayerManager.h"
#include "util/Time.h"

/// Only a login and the results of duels tell the day's counts of them. When the day has turned since, they begin anew
/// here.
class DuelDay : public PlayerManager<DuelDay> {
public:
    void OnCountsTold() { _day = Util::GameDay(); }
    void Check();

private:
    DateTime _day = Util::GameDay();
};
