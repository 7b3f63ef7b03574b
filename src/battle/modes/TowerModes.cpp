/*
 * Registers the trial tower battle. Its background follows the current floor, a finished battle
 * counts towards a daily mission, and a defeat opens the account panel and sends the result. The
 * background and the report both read CurrentBatttleID from TrialTowerManager, so it must still
 * name the floor being fought when they run.
 */
#include "families/TowerModes.h"
#include "battle/flow/BattleMissions.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/BattleResultRequests.h"
#include "tables/modes/TrialTables.h"
#include "ui/framework/UIFactory.h"

namespace {

int FloorBackground()
{
    const auto floor
        = TableTrial::Instance().GetData(static_cast<uint32_t>(TrialTowerManager::Instance().CurrentBatttleID));
    // Background 1 also serves a floor that has no row.
    return floor ? floor->background_ID : 1;
}

void CountTrial(GameManager&)
{
    constexpr int kTakeOnTower = 74; // kind of mission
    BattleMissions::ReportDaily(kTakeOnTower, 1, -1);
}

void ReportTrial(GameManager& battle)
{
    UIFactory::Instance().PushGamePanel(UIID_StageAccount);
    NetManager::RequestTrialTowerResult(TrialTowerManager::Instance().CurrentBatttleID, battle.HasWon());
}

}

/// A victory isn't reported: it leads to the next floor.
void AddTowerModes(GameModes& all)
{
    all.Add({ .type = GameType::Stage_Trial_Tower,
        .damageGrows = false,
        .perfectAim = true,
        .stageResult = true,
        .background = FloorBackground,
        .onFinish = CountTrial,
        .reportDefeat = ReportTrial });
}
