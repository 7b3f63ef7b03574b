#pragma once

#include "core/Manager.h"

/// Hints that the server asks for.
class NewBeeManager : public SystemBasis<NewBeeManager> {
public:
    void ShowNewBee(int id);

    int LastPlayerLevel = 0;
};
