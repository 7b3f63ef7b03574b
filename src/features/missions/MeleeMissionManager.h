#pragma once

#include "core/PlayerManager.h"

#include <vector>

struct MeleeMissionInfo {
    int missionId = 0;
    int step = 0;
    bool isGet = false;
};

/// The challenges of the melee.
class MeleeMissionManager : public PlayerManager<MeleeMissionManager> {
public:
    std::vector<MeleeMissionInfo> missionList;
};
