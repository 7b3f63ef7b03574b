#pragma once

#include "core/Manager.h"

/// The feed of the friends' moments.
class CricleOfFriends : public SystemBasis<CricleOfFriends> {
public:
    bool HasRedPoint();

    bool firstGetCricleData = false; // false: it has to be fetched anew
    bool firstGetRedCricleData = false;
};
