#pragma once

#include "core/Manager.h"

/// The feed of the friends' moments.
class CricleOfFriends : public SystemBasis<CricleOfFriends> {
public:
    bool HasRedPoint();
    void ForgetCricleData();
};
