#pragma once

#include "core/EventParam.h"

#include <vector>

/// One hit on the monster and what it gave. Without damage, it is only a gift.
struct SpringDamageInfo {
    int itemId = 0, count = 0, damage = 0;
};

/// Of `EID_SpringMonster`.
struct SpringHurtParam : EventParam {
    std::vector<SpringDamageInfo> list;
};
