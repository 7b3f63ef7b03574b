#pragma once

#include "core/EventParam.h"
#include "ui/framework/UIPanelOpenParamter.h"

#include <array>
#include <string>
#include <vector>

/// The two tournaments, which take turns. Messages and screens call this number `dataType`.
enum ArenaBattleType : int { SameBattle = 1, OtherBattle = 2 };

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

/// Keys of the knockout's matches: 1 to 8 the last sixteen, 11 to 14 and 21 to 22 the next rounds, then these.
inline constexpr int kThirdPlaceMatch = 31, kFinalMatch = 32;

/// A contestant in a group or a match.
struct ArenaBattleInfo {
    int userId = 0, serverId = 0;
    std::string name;
    int score = 0; // in a match, above 0 for its winner
    int group = 0;
    int subId = 0; // his place there; in a match 1 is left and 2 right
    int power = 0, roleId = 0;
    std::string guildName;
    int startPower = 0; // the odds follow it
};

struct ArenaUnitData {
    static constexpr int kAnimal = 1, kBoard = 2;
    int unitType = 0, typeId = 0, level = 0, star = 0;
};

/// A fight.
struct ArenaLogInfo {
    struct Side {
        int userId = 0, serverId = 0;
        std::string name;
        int power = 0, leadId = 0;
        std::vector<ArenaUnitData> formation;
        std::array<int, 5> powers {}; // room, props, treasures, beasts, badges
    };
    int group = 0;
    Side win, lose;
    int watchTimes = 0;
    std::string battleKey;
    int turn = 0;
    bool isFalseLog = false; // only a pairing, not fought yet
};

struct ArenaGuessInfo {
    int group = 0;
    int guess = 0; // a `subId`; 0: none
    bool isGet = false;
};

struct ArenaRankInfo {
    int rank = 0, userId = 0, serverId = 0;
    std::string name;
    int power = 0, roleId = 0, titleId = 0, likes = 0;
};

struct EventArenaTypeParam : EventParam {
    int dataType = 0;
};

struct EventArenaRoomParam : EventParam {
    std::vector<int> list; // who is ready
};

struct UIArenaOpenParam : UIPanelOpenParamter {
    int dataType = 0;
    bool openGuess = false;
};

struct UIArenaRoomParam : UIPanelOpenParamter {
    int dataType = 0;
    bool isLog = false; // the match is over
    int uiType = 0; // 1 in a group, 2 in the knockout
    int group = 0;
    std::vector<ArenaBattleInfo> list; // left, right
};

struct UIArenaShowParam : UIPanelOpenParamter {
    int showFlag = 0; // an `ArenaTimerFlag`
};
