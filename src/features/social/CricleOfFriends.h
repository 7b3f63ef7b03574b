#pragma once

#include "core/PlayerManager.h"

/// The feed of the friends' moments.
class CricleOfFriends : public PlayerManager<CricleOfFriends> {
public:
    bool HasRedPoint();

    bool firstGetCricleData = false; // false: it has to be fetched anew
    bool firstGetRedCricleData = false;
};
