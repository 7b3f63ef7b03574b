#include "net/requests/BattleResultRequests.h"

#include "net/requests/Request.h"

void BattleResultRequests::SendBattleStatistics(std::string_view str, int enemyIsRobot)
{
    Request(2030, { { "statisticsStr", str }, { "enemyIsRobot", enemyIsRobot } });
}

void BattleResultRequests::RequestTrialTowerResult(int trialId, int win)
{
    Request(2442, { { "trialId", trialId }, { "isWin", win } });
}
