#pragma once

#include "base/DateTime.h"
#include "core/EventParam.h"
#include "core/player/FormationData.h"

#include <string>
#include <vector>

struct GVGCityInfo {
    int cityId = 0;
    int group = 0, guildId = 0; // of its holder; no guild: nobody
    std::string guildName;
    int myPosCount = 0, guildPosCount = 0, enemyPosCount = 0; // territories
};

/// A team on a territory.
struct GVGMineInfo {
    int cityId = 0, posId = 0;
    int group = 0;
    int userId = 0; // 0: the guard
    std::string name;
    int roleId = 0, titleId = 0; // clothes and title
    int guildId = 0, guildIcon = 0;
    std::string guildName;
    int sumGold = 0, sumScore = 0; // earned before `changeTime`
    DateTime startTime, changeTime; // when it came, and when its rate last changed
    // Of other players these three are known only once they were asked for.
    int power = 0;
    Ptr<FormationData> formation;
    int teamId = 0;
};

/// What a guild has earned in a city.
struct GVGHistoryInfo {
    int group = 0, guildId = 0;
    std::string guildName;
    int histroyScore = 0;
    bool isGiveUp = false;
    int curHourScore = 0;
};

struct GVGListInfo {
    DateTime requestTime;
    std::vector<Ptr<GVGMineInfo>> mineList;
    std::vector<GVGHistoryInfo> historyList;
};

struct GVGRankInfo {
    int rank = 0; // from 1
    int id = 0; // a player, guild or group
    std::string name;
    int score = 0, likeCount = 0;
    int extraparam = 0; // a guild's medal
    int serverId = 0;
};

struct GVGEnemyInfo {
    int enemyId = 0;
    int winTimes = 0, loseTimes = 0; // the player's, against him
    std::string enemyName;
    int power = 0;
    int enemyCityId = 0, enemyMineId = 0;
};

struct GVGLogInfo {
    int otherUserId = 0;
    bool isWin = false;
    DateTime time;
    std::string name;
    int power = 0;
};

struct GVGBattleInfo {
    int cityId = 0, posId = 0, teamId = 0, enemyUserId = 0, myPower = 0, enemyPower = 0;
    Ptr<FormationData> myFormation; // the chosen team
};

/// `EID_GVGMyTeamUpdate`.
struct EventGVGTeamParam : EventParam {
    int syncType = 0; // below 1: the teams were asked for, not changed
};

/// `EID_GVGMineUpdate`.
struct EventGVGMineParam : EventParam {
    int cityId = 0;
};

/// `EID_GVGBattleBack`: a battle that the server has decided at once.
struct EventGVGBattleParam : EventParam {
    std::string enemyIcon;
    int enemyHead = 0;
    bool isWin = false;
    int goldCount = 0, scoreCount = 0;
};

/// One-time notices.
namespace GVGTimerFlag {

enum : int {
    Unlock2_3 = 1,
    Unlock4_5 = 2,
    Unlock6_7 = 3,
    FirstEnter = 4,
    EndEnter = 5,
    UnlockCityNext2 = 6,
    UnlockCityNext3 = 7,
    UnlockCityNext4 = 8,
    UnlockCityNext5 = 9,
    UnlockCityNext6 = 10,
    UnlockCityNext7 = 11,
};

}
