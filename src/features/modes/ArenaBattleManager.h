#pragma once

#include "core/Manager.h"

/// The season's tournament between servers.
class ArenaBattleManager : public SystemBasis<ArenaBattleManager> {
public:
    bool IsUnlockArena();
    void RefreshArena(); // the tournament may have moved on while the player fought

    int group = 0; // of the match that is being fought
    int leftUserId = 0, rightUserId = 0;
};
