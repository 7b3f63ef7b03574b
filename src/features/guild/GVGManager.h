#pragma once

#include "base/DateTime.h"
#include "core/EventParam.h"
#include "core/PlayerManager.h"
#include "core/player/FormationData.h"

#include <vector>

/// Who holds a place in a city.
struct GVGMineInfo {
    int cityId = 0, posId = 0;
    int userId = 0, teamId = 0;
    std::string name;
    int guildIcon = 0;
    std::string guildName;
    int power = 0;
    Ptr<FormationData> formation;
};

enum class GVGState : int { prepare = 0, open = 1, protect = 2, fire = 3 };

/// `EID_GVGMyTeamUpdate`.
struct EventGVGTeamParam : EventParam {
    int syncType = 0; // below 1: the teams were asked for, not changed
};

/// The war of guilds for cities.
class GVGManager : public PlayerManager<GVGManager> {
public:
    bool Notice();
    bool BHaveFullTeam();
    bool BMyTeamOnSafeOrBegin();
    /// The damage that a formation deals more and takes less.
    struct BattleBonus {
        float add = 0;
        float reduce = 0;
    };
    struct CityBattle {
        int cityId = 0, posId = 0, teamId = 0, enemyUserId = 0, myPower = 0, enemyPower = 0;
    };

    DateTime GetFirstMatchTime();
    DateTime GetUnlockTime();
    GVGState GetGVGState();
    int GetHangupTeamTime(); // seconds that the player's squads have held their places, together
    BattleBonus GetBattleAddOrReduce(const FormationData& formation);
    float GetInhibitValue(const FormationData& formation, int teamId);
    void CheckAndSendNewFormation();

    CityBattle gvgBattleInfo;
    GVGMineInfo copyEnemyInfo; // the defender of the last battle; a guard has no user
    int battleCoins = 0;
    Dict<int, int> shopInfoList; // purchases, by the shop's rows
    int totalBattleCount = 0;
    Dict<int, int> myCityPassDic;
    int todayBuyCount = 0;
    std::vector<int> timerFlagList;
    Dict<int, Ptr<GVGMineInfo>> myTeamInfoDic;
    bool bMyTeamBeDefeat = false;
};
