#pragma once

#include "core/PlayerManager.h"

/// The feed of the friends' moments.
class CricleOfFriends : public PlayerManager<CricleOfFriends> {
public:
    bool HasRedPoint();
    /// The circle of friends has changed: their posts have to be fetched anew.
    void Outdate() { firstGetCricleData = false; }

    bool firstGetCricleData = false; // false: it has to be fetched anew
    bool firstGetRedCricleData = false;
};
