#pragma once

#include "base/Dict.h"
#include "base/Maybe.h"
#include "core/Manager.h"

#include <string>
#include <vector>

struct ArenaRankInfo {
    int rank = 0, userId = 0, serverId = 0;
    std::string name;
    int power = 0, roleId = 0, titleId = 0, likes = 0;
};

/// The season's tournament between servers.
class ArenaBattleManager : public SystemBasis<ArenaBattleManager> {
public:
    bool IsUnlockArena();
    void RefreshArena(); // the tournament may have moved on while the player fought
    bool BNotice();
    Maybe<const ArenaRankInfo> GetRankInfo(const std::vector<ArenaRankInfo>& list, int rank);

    int curBattleType = 0;
    Dict<int, std::vector<ArenaRankInfo>> arenaRankDic;
    int group = 0; // of the match that is being fought
    int leftUserId = 0, rightUserId = 0;
};
