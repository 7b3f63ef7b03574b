/*
 * Hands one mission step to several trackers with the same type, step and param. ReportDaily
 * reaches two of the five that Report does, so calling both for one step would count it twice
 * there.
 */
#include "battle/BattleMissions.h"

#include "app/Outside.h"
#include "battle/Neighbours.h"
#include "util/BattleStart.h"

namespace BattleMissions {

void Report(int type, int step, int param)
{
    Outside::UpdateDailyMission(type, step, param);
    Neighbours::UpdateWuZiLianZhuProgress(type, step, param);
    Util::UpdateActorMission(type, step, param, -1);
    Util::UpdateNewbeeDayMission(type, step, param, -1);
    Util::UpdateMeleeMission(type, step, param, -1);
}

void ReportDaily(int type, int step, int param)
{
    Outside::UpdateDailyMission(type, step, param);
    Util::UpdateNewbeeDayMission(type, step, param, -1);
}

}
