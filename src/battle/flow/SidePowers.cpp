#include "battle/flow/SidePowers.h"

#include "battle/flow/BattleStats.h"
#include "battle/flow/GameManager.h"
#include "features/modes/TrialTowerManager.h"
#include "settings/GameConfige.h"
#include "tables/stages/StageTables.h"
#include "util/battle/BattleStart.h"

namespace {

int OpponentsPower(GameManager& battle)
{
    switch (GameConfige::_gameType) {
    case GameType::Stage_tree:
    case GameType::Stage_balloon:
    case GameType::Stage_Daily: {
        const int id = GameConfige::stageID;
        const Maybe<const DataStage> stage = TableStage::Instance().GetData(static_cast<uint32_t>(id));
        return stage ? ToInt(Util::GetPVEBumpsRatio(id) * static_cast<float>(stage->real_power)) : 0;
    }
    case GameType::Stage_Trial_Tower:
        return TrialTowerManager::Instance().GetEmemyPower(TrialTowerManager::Instance().CurrentBatttleID);
    case GameType::Stage_Rescue:
        return ToInt(BattleStats::RescueFactor() * static_cast<float>(battle.EnemyPower()));
    default:
        return battle.EnemyPower();
    }
}

}

SidePowers SidePowers::Of(bool attackerIsLeft)
{
    GameManager& battle = *GameManager::Instance();
    const int own = battle.MyPower();
    const int others = OpponentsPower(battle);
    return attackerIsLeft == GameManager::IsLocalLeft() ? SidePowers { own, others } : SidePowers { others, own };
}
