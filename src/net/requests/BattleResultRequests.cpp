/*
 * Reports finished battles to the server in two strands. The result itself mostly goes through
 * `FightReport`, either sent at once or kept with `Expect` under the same message number, while a
 * log of units, powers and levels goes out through `LogBattle`. Stage and rescue fights also raise
 * an analytics event from the texts that `LogBattle` returns. Most figures are read from the live
 * battle and from global settings at the moment of the call, so these methods have to run before
 * the battle is torn down or the next one is set up.
 */
#include "net/requests/BattleResultRequests.h"

#include "app/BattleScene.h"
#include "battle/Shorthand.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/PVEMissionManager.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerUnits.h"
#include "engine/storage/Preferences.h"
#include "features/guild/club/MyGuild.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/FightReport.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/Request.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameConfige.h"
#include "settings/PlayerSettings.h"
#include "tables/stages/StageTables.h"
#include "util/battle/BattleStart.h"

#include <cmath>
#include <numeric>

namespace {

using BattleTexts = NetManager::BattleTexts;

// The part of the log that differs between modes; `LogBattle` reads the rest from the player and
// the settings. A field that a caller leaves out keeps its default, so the guild boss fight is
// logged with `isWin` false.
struct BattleOutcome {
    bool isWin = false;
    // Its meaning depends on the mode: the normal score after a duel, the stage number after a
    // stage, the summed damage after the guild's boss.
    int score = 0;
    int enemyPower = 0;
};

/// Tells the server what was fielded, used and is left.
BattleTexts LogBattle(const BattleOutcome& outcome)
{
    // Taken once and returned, so that the analytics events show the same units as the log.
    BattleTexts texts = NetManager::GetBattleResultStr();
    NetManager::RequestBattleInfoLog(texts.animals, texts.boards, texts.animalused, texts.propGot,
        PlayerPurchases::Instance().TotalPurchaseRMB, MyGuild::Id(), outcome.isWin, texts.animalrest, texts.boardrest,
        static_cast<int>(GameConfige::_gameType), outcome.score, GameConfige::_isPlayWithAI,
        PlayerPower::Instance().GetPlayerPower(), outcome.enemyPower, PlayerLevel::Instance().Level,
        PlayerBattle::Instance().enemyLevel);
    return texts;
}

/// What the player may still bring home from battles today. The day turns at three.
int MoneyAllowance()
{
    constexpr int kDayTurns = 3;
    const DateTime now = DateTime::LocalNow();
    if (!Preferences::HasKey("money_got_today")) {
        Preferences::SetInt("money_got_today", GameDefines::MAX_MONEY_FROM_FIGHT);
    }
    // No day of the year is -1, so on a fresh install the first call from three o'clock on takes
    // the branch for a new day.
    if (!Preferences::HasKey("money_got_today_date")) {
        Preferences::SetInt("money_got_today_date", -1);
    }
    // Both conditions are needed. With day 40 stored, a call on day 41 at 02:59 still gets the
    // stored amount; at 03:00 it stores 41 and gets the full amount. Without the hour the day
    // would turn at midnight.
    if (Preferences::GetInt("money_got_today_date") != now.DayOfYear() && now.Hour() >= kDayTurns) {
        Preferences::SetInt("money_got_today_date", now.DayOfYear());
        return GameDefines::MAX_MONEY_FROM_FIGHT;
    }
    return Preferences::GetInt("money_got_today");
}

// Shared by the sent and the kept result, so that both have the same fields. The money is capped
// by the allowance: 500 won with 300 left is reported as 300. The two change texts start empty,
// and `SendBattleResult` fills them in.
ActionParam DuelResult(bool won, int moneyGet, int expChange)
{
    return { { "battle_result", won }, { "money_get", std::min(moneyGet, MoneyAllowance()) }, { "diamond_get", 0 },
        { "changed_actor_infos", "" }, { "changed_board_infos", "" }, { "exp_changed", expChange },
        { "battle_key", GameConfige::BattleKey() } };
}

/// The items that passing the stage gives, joined by ";".
std::string StageAwards(int stageID)
{
    // Only the first number of each award is used, and an award without numbers gives 0: {7,2}, {}
    // and {9} become "7;0;9". An unknown stage gives an empty text.
    const auto stage = TableStage::Instance().GetData(stageID);
    return stage ? Joined(stage->pass_stage_award, ";", [](const auto& award) { return award.empty() ? 0 : award[0]; })
                 : "";
}

/// Of the fight against the guild's boss, as it stands.
ActionParam GuildBossResult(int guildID)
{
    // Ends as the last animal in the tally's order that dealt damage, whatever the amounts: 11
    // with 50, 12 with 0 and 13 with 5 give 13. It stays 0 when none has hit.
    int lastToHit = 0;
    for (const auto& [actor, dealt] : Battle().Tally().BossDamageByAnimal()) {
        lastToHit = dealt > 0 ? actor : lastToHit;
    }
    return { { "guild_id", guildID }, { "sum_damage", ToInt(std::floor(Battle().Tally().BossDamage())) },
        { "mvpActorId", lastToHit }, { "bOneKey", 0 } };
}

}

// Keeps the record, logs the battle where the mode calls for it, stores the outcome and then sends
// the report. The diamonds passed as third argument are not used; the report carries 0. The
// callback belongs to the report alone, not to the log.
void NetManager::SendBattleResult(bool bWon, int moneyGet, int, std::string_view actorChanges,
    std::string_view boardChanges, int expChange, ActionCallback callback)
{
    KeepDuelRecord(bWon);
    const GameType game = GameConfige::_gameType;
    // Battles of these four types send no log from here, only the result.
    constexpr GameType kWithoutLog[]
        = { GameType::Stage_tree, GameType::Stage_balloon, GameType::Stage_Boss, GameType::Stage_Daily };
    if (std::find(std::begin(kWithoutLog), std::end(kWithoutLog), game) == std::end(kWithoutLog)) {
        PlayerScores& player = PlayerScores::Instance();
        LogBattle({ .isWin = bWon, .score = player.Score_normal, .enemyPower = BattleScene::enemy_formation_power });
    }
    // The random formation moves to `LastRandomFormation` and its source is emptied. This has to
    // happen once per duel: a second pass with no new formation would overwrite the last one with
    // an empty text.
    if (GameConfige::_isPVP() && game == GameType::Arcade) {
        PlayerUnits& player = PlayerUnits::Instance();
        player.LastRandomFormation = std::exchange(player.RandomFormationStr, "");
    }
    GameConfige::isWin = bWon;
    ActionParam result = DuelResult(bWon, moneyGet, expChange);
    result.Set("changed_actor_infos", actorChanges);
    result.Set("changed_board_infos", boardChanges);
    FightReport::Instance().Send(1005, result, std::move(callback));
}

// Uses the number and the fields of `SendBattleResult`, with the piggy award as money, 1 as
// experience and both change texts empty. The award is read at the time of the call, so later
// gains are not in it.
void NetManager::KeepDuelResult(bool won)
{
    FightReport::Expect(1005, DuelResult(won, Battle().Tally().PiggyAward(), 1));
}

void NetManager::RequestBattleInfoLog(std::string_view animals, std::string_view boards, std::string_view animalused,
    std::string_view propGot, int rmbPurchase, int guildID, bool isWin, std::string_view restAnimals,
    std::string_view restBoards, int gametype, int score, bool enemyIsAI, int myPower, int enemyPower, int myLevel,
    int enemyLevel)
{
    // The two flags travel as the words "true" and "false" in this message, whereas the results
    // above and below pass a bool or a number.
    const auto truth = [](bool value) { return value ? "true" : "false"; };
    RequestQuietly(2216,
        { { "animals", animals }, { "boards", boards }, { "animalused", animalused }, { "propGot", propGot },
            { "rmbPurchase", rmbPurchase }, { "guildID", guildID }, { "isWin", truth(isWin) },
            { "restAnimals", restAnimals }, { "restBoards", restBoards }, { "gametype", gametype }, { "score", score },
            { "enemyIsAI", truth(enemyIsAI) }, { "myPower", myPower }, { "enemyPower", enemyPower },
            { "myLevel", myLevel }, { "enemyLevel", enemyLevel } });
}

void NetManager::SendBattleStatistics(std::string_view str, int enemyIsRobot)
{
    Request(2030, { { "statisticsStr", str }, { "enemyIsRobot", enemyIsRobot } });
}

// For passed stages only: the report has no field for a defeat, and both the log and the event
// state a win. The log and the award list use `GameConfige::stageID` instead of `id`, so that
// setting must still name the stage just finished.
void NetManager::RequestStageEnd(int id, int score, int exp, int money, ActionCallback callback)
{
    FightReport::Instance().Send(2035,
        { { "stage_id", id }, { "score", score }, { "exp", exp }, { "money", money },
            { "stageType", Util::IsEliteStageId(id) ? 2 : 1 } },
        std::move(callback));
    const BattleTexts texts
        = LogBattle({ .isWin = true, .score = GameConfige::stageID, .enemyPower = BattleScene::enemy_formation_power });
    // The event gets the sum of the entries: 1, 0 and 1 are reported as 2 stars.
    const std::vector<int>& stars = PVEMissionManager::Instance().stars;
    QoDataAnalyticsManager::Instance().OnTAEvent("fortuitous_meeting_end",
        { { "level_id", id }, { "battle_array_id", PlayerUnits::Instance().playerSelectMapID },
            { "pet_list", texts.animals }, { "rope_list", texts.boards }, { "is_win", true },
            { "battle_begin_time", GameConfige::battleStartTime }, { "pet_using_list", texts.animalused },
            { "pet_remaining_list", texts.animalrest }, { "rope_remaining_list", texts.boardrest },
            { "star_number", std::accumulate(stars.begin(), stars.end(), 0) },
            { "get_award_list", StageAwards(GameConfige::stageID) } });
}

// Report and log in one call, for callers that need no answer. Whoever needs a callback or the
// failure calls `SendTrialTowerResult` and must then call `LogTrialTower` too, as sending does not
// log.
void NetManager::RequestTrialTowerResult(int trialId, int win)
{
    SendTrialTowerResult(trialId, win);
    LogTrialTower(trialId, win);
}

void NetManager::SendTrialTowerResult(int trialId, int win, ActionCallback callback, Callback<> failed)
{
    FightReport::Instance().Send(
        2442, { { "trialId", trialId }, { "isWin", win } }, std::move(callback), std::move(failed));
}

void NetManager::LogTrialTower(int trialId, int win)
{
    constexpr int kHighestFlag = 100; // above it `win` is the power that had to be reached
    const int myPower = PlayerPower::Instance().GetPlayerPower();
    // `win` has two readings. Up to 100 it is a flag, where anything above 0 is a win and the
    // enemy's power comes from the tower. Above 100 it is a power to reach: 5000 is logged as a
    // win with an own power of 5200 and as a defeat with 4800, with 5000 as the enemy's power
    // either way.
    const bool byPower = win > kHighestFlag;
    LogBattle({ .isWin = byPower ? myPower >= win : win > 0,
        .score = TrialTowerManager::Instance().CurrentBatttleID,
        .enemyPower = byPower ? win : TrialTowerManager::Instance().GetEmemyPower(trialId) });
}

void NetManager::RequestRescueFightResult(
    int posId, int eventId, int subId, int isWin, const std::vector<int>& list, int type)
{
    const ActionParam result = { { "posId", posId }, { "eventId", eventId }, { "subId", subId }, { "isWin", isWin },
        { "hurtStr", Joined(list, ",") }, { "type", type } };
    // Only type 0 goes through `FightReport`; the message number and the fields are the same on
    // both ways.
    if (type == 0) {
        FightReport::Instance().Send(2472, result);
    } else {
        Request(2472, result); // settled on the map, where he can do it again
    }
    // Position and event are packed into one score: position 3 and event 12 give 3012. The two can
    // be told apart again only while event numbers stay below 1000.
    const BattleTexts texts
        = LogBattle({ .isWin = isWin > 0, .score = posId * 1000 + eventId, .enemyPower = GameConfige::enemyPower });
    // The event takes outcome, wounded, spoils and gold from the manager and not from the
    // arguments, so these must be up to date there before the call.
    const RescueModeManager& rescue = RescueModeManager::Instance();
    QoDataAnalyticsManager::Instance().OnTAEvent("save_battle_end",
        { { "level_id", GameConfige::stageID }, { "battle_begin_time", GameConfige::battleStartTime },
            { "pet_list", texts.animals }, { "rope_list", texts.boards }, { "is_win", rescue.battleResult },
            { "pet_using_list", texts.animalused }, { "pet_remaining_list", texts.animalrest },
            { "rope_remaining_list", texts.boardrest }, { "wounded_number", static_cast<int>(rescue.hurtList.size()) },
            { "current_spoils_list", Joined(rescue.buffList, ";") }, { "get_gold_number", rescue.money } });
}

void NetManager::GetToPlayBattleStr(std::string& animals, std::string& boards)
{
    // Appends to what the strings already hold, without a separator in between, so callers should
    // pass empty ones. With no formation selected both stay as they were.
    if (const auto formation = PlayerUnits::Instance().GetCurrentPlayerFormation()) {
        const auto typeOf = [](const auto& unit) { return unit.value->typeId; };
        animals += Joined(formation->actorsDic, ";", typeOf);
        boards += Joined(formation->boardsDic, ";", typeOf);
    }
}

void NetManager::RequestBossBattleAccount(int guildID)
{
    // The log's score is read back from the finished report, so both carry the same damage,
    // rounded down: 1234.9 becomes 1234.
    const ActionParam result = GuildBossResult(guildID);
    FightReport::Instance().Send(2170, result);
    LogBattle({ .score = result.Get<int>("sum_damage"), .enemyPower = BattleScene::enemy_formation_power });
}

void NetManager::KeepBossBattleResult(int guildID) { FightReport::Expect(2170, GuildBossResult(guildID)); }
