/*
 * Describes the three boss battles for the table of modes: the guild's, the world's and the one of
 * two players. `AddBossModes` enters them, and the battle then calls the functions above as steps
 * at its first turn, at later turns and at its end. They pass damage from the managers to the
 * server. Fields left out of an entry keep the defaults of `GameMode`.
 */
#include "families/BossModes.h"
#include "battle/flow/BattleMissions.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/events/Battle.h"
#include "features/guild/club/MyGuild.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/CoopRequests.h"
#include "net/requests/GuildRequests.h"
#include "tables/guild/GuildBossTables.h"
#include "ui/framework/UIFactory.h"

namespace {

// --- the guild's boss

int GuildBossBackground()
{
    const auto boss = TableGuildBoss::Instance().GetData(static_cast<uint32_t>(MyGuild::Get()->CurBossStageID));
    // Background 1 stands in when the boss has no row.
    return boss ? boss->bgID : 1;
}

/// Also when the player has lost his guild meanwhile.
void ReportGuildBoss(GameManager&) { NetManager::RequestBossBattleAccount(MyGuild::Id()); }

/// What has been done so far counts, also when the game ends before the fight.
void KeepGuildBossResult(GameManager&) { NetManager::KeepBossBattleResult(MyGuild::Id()); }

// --- the world's boss

int WorldBossDamage() { return ToInt(std::floor(WorldBossBattleManager::Instance().SumDamage)); }
// Serves as the first turn's step and also ends each turn's report, so every turn counts its hits
// from 0.
void ForgetHits(GameManager&) { WorldBossBattleManager::Instance().CurTurnBeAttackCount = 0; }

void ReportWorldBossTurn(GameManager& battle)
{
    if (!battle.IsLeftToMove()) {
        EventManager::Instance().SendEvent(EID_ChangeWorldBossRate);
    }
    // Sends the running sum of damage, which isn't reset here, unlike the hits that are cleared
    // right after.
    NetManager::RequestBattleAttack(WorldBossDamage());
    ForgetHits(battle);
}

void ReportWorldBoss(GameManager&)
{
    UIFactory::Instance().PushGamePanel(UIID_Account);
    NetManager::RequestDevilBattleResult(WorldBossDamage(), false);
}

// --- the boss of two players

void ReportCoop(GameManager& battle)
{
    P2VEBattleManager& coop = P2VEBattleManager::Instance();
    // The last turn hasn't been followed by another, so its damage is compared here before the
    // result goes out: a best of 900 and a last turn of 1200 leave 1200.
    coop.P2VEMaxOneTurnDamage = std::max(coop.P2VEMaxOneTurnDamage, coop.P2VETurnDamage);
    // Turns become rounds: after 7 turns it is round 4.
    NetManager::Request2VEBattleResult(battle.HasWon(), coop.roomID, ToInt(coop.P2VESumDamage), battle.Turns() / 2 + 1);
}

void LoseCoop(GameManager& battle)
{
    // The defeat has to be accepted first, because the report asks `HasWon`. The battle's timed
    // events are released after it.
    battle.AcceptDefeat();
    ReportCoop(battle);
    TimeEventManager::Instance().ReleaseBattle();
}

void CountCoopVictory(GameManager&)
{
    constexpr int kTakeOnCoopBoss = 82; // kind of mission
    BattleMissions::ReportDaily(kTakeOnCoopBoss, 1, -1);
}

}

void AddBossModes(GameModes& all)
{
    // The result is kept from the first turn on and again at each next one, so an early end loses
    // little.
    all.Add({ .type = GameType::Stage_Boss,
        .damageGrows = false,
        .perfectAim = true,
        .endsItself = true,
        .background = GuildBossBackground,
        .onFirstTurn = KeepGuildBossResult,
        .onNextTurn = KeepGuildBossResult,
        .reportDefeat = ReportGuildBoss });
    all.Add({ .type = GameType::World_Boss,
        .damageGrows = false,
        .perfectAim = true,
        .background = [] { return 1; },
        .onFirstTurn = ForgetHits,
        .onNextTurn = ReportWorldBossTurn,
        .reportVictory = ReportWorldBoss });
    // Victory and defeat share one report; defeat only adds steps around it.
    all.Add({ .type = GameType::P2VE,
        .versus = true,
        .damageGrows = false,
        .background = [] { return 11; },
        .reportVictory = ReportCoop,
        .reportDefeat = LoseCoop,
        .afterVictory = CountCoopVictory });
}
