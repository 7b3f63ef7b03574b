#pragma once

#include "core/Manager.h"

/// The season's tournament between servers.
class ArenaBattleManager : public SystemBasis<ArenaBattleManager> {
public:
    struct ArenaMatch {
        int group = 0;
        int leftUserId = 0;
        int rightUserId = 0;
    };

    bool IsUnlockArena();
    ArenaMatch CurrentArenaMatch();
    void RefreshArena(); // the tournament may have moved on while the player fought
};
