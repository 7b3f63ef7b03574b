#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Maybe.h"
#include "core/PlayerManager.h"

#include <string>
#include <vector>

struct ArenaRankInfo {
    int rank = 0, userId = 0, serverId = 0;
    std::string name;
    int power = 0, roleId = 0, titleId = 0, likes = 0;
};

/// The rows of a tournament's schedule.
enum class ArenaStepType : int {
    Join = 1,
    Audition,
    GroupMake,
    Group_1,
    Group_2,
    Group_3,
    Battle_16,
    Battle_8,
    Battle_4,
    Battle_2,
    Battle_1,
    None,
};

/// The season's tournament between servers.
class ArenaBattleManager : public PlayerManager<ArenaBattleManager> {
public:
    bool IsUnlockArena();
    DateTime GetTimeByType(ArenaStepType step, bool isStart);
    bool BNotice();
    Maybe<const ArenaRankInfo> GetRankInfo(const std::vector<ArenaRankInfo>& list, int rank);

    bool refreshDataMainScene = false; // the tournament may have moved on while the player fought
    int curBattleType = 0;
    int auditionFights = 0;
    Dict<int, std::vector<ArenaRankInfo>> arenaRankDic;
    int group = 0; // of the match that is being fought
    int leftUserId = 0, rightUserId = 0;
};
