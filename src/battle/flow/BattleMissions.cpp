/*
 * Fans battle progress out to the mission services. Report reaches all of them, ReportDaily and
 * ReportAnimal a part each, and nothing is stored here.
 */
#include "battle/flow/BattleMissions.h"

#include "features/events/EventData.h"
#include "features/missions/MissionManager.h"
#include "util/battle/BattleStart.h"

namespace BattleMissions {

void Report(std::initializer_list<Progress> all)
{
    // Each service gets the whole list before the next one starts: for A and B that is daily A,
    // daily B, event A, event B and so on.
    for (const Progress& made : all) {
        MissionManager::Instance().UpdateDailyMission(made.type, made.step, made.param);
    }
    for (const Progress& made : all) {
        EventData::Instance().UpdateWuZiLianZhuProgress(made.type, made.step, made.param);
    }
    for (const auto& report : { Util::UpdateActorMission, Util::UpdateNewbeeDayMission, Util::UpdateMeleeMission }) {
        for (const Progress& made : all) {
            report(made.type, made.step, made.param, -1);
        }
    }
}

void ReportDaily(int type, int step, int param)
{
    MissionManager::Instance().UpdateDailyMission(type, step, param);
    Util::UpdateNewbeeDayMission(type, step, param, -1);
}

void ReportAnimal(MissionType type, int param, int whom)
{
    for (const auto& report : { Util::UpdateActorMission, Util::UpdateNewbeeDayMission, Util::UpdateMeleeMission }) {
        report(static_cast<int>(type), 1, param, whom);
    }
}

}
