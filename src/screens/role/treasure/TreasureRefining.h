#pragma once

#include "screens/role/RolePage.h"

struct Treasure;

/// What a treasure gives now and at its next level, and what that takes.
class TreasureRefining final : public RolePage {
public:
    void RefreshAttributes(const Treasure& treasure);

private:
    void UpLevelTreasure(const Treasure& treasure);
};
