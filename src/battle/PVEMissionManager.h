#pragma once

#include "core/Manager.h"

#include <vector>

/// The targets of a stage, a star for each.
class PVEMissionManager : public Singleton<PVEMissionManager> {
public:
    void CheckStageMission(int stageID);

    std::vector<int> stars;
};
