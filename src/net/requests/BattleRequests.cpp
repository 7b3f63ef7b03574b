/*
 * Sends the requests of a duel and hands the server's battle messages to the running game and the
 * player's data. Messages that act on a fight first ask `LiveDuel` or `FacesOtherClient` whether
 * it is still on the field; those about the player are stored at once. The `Battle_End` timer
 * links the two directions: `RefreshSession` and its AI counterpart start it, and word that the
 * battle has begun, is decided or was left by the enemy deletes it.
 */
#include "net/requests/BattleRequests.h"

#include "app/BattleScene.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "battle/BattleEvents.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/DuelHall.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "battle/sync/NetSync.h"
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/events/App.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "core/player/RecordData.h"
#include "net/Net.h"
#include "net/requests/CoopRequests.h"
#include "net/requests/MatchingRequests.h"
#include "net/requests/Request.h"
#include "settings/GameConfige.h"
#include "ui/framework/EUIResID.h"
#include "ui/widgets/FloatWord.h"
#include "util/Time.h"
#include "util/text/Language.h"
#include "util/text/ServerText.h"

namespace {

// The sync requests stamp their data with this as they are built; 0 also stands for no battle.
int CurrentTurn()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    return battle ? battle->Turns() : 0;
}

/// Nothing unless a live duel is on the field: news of one that is over must not reach the next scene or fight. No
/// server runs those of a war.
Maybe<GameManager> LiveDuel()
{
    const SceneLoadManager& scenes = SceneLoadManager::Instance();
    const bool fighting = scenes.GetCurrentScene<BattleScene>() && !scenes.IsLoading();
    const bool served = GameConfige::_isPVP() && !GameModes::Current().war && !GameConfige::isReplay();
    // The instance may itself be empty although both tests pass, so callers test the result and
    // not just the mode.
    return fighting && served ? GameManager::Instance() : nullptr;
}

// Against the AI no second client sends shots or turns, so what would go to `NetSync` for them is
// dropped. Start, verdict and the enemy's flight ask only `LiveDuel` and so work there too.
bool FacesOtherClient() { return LiveDuel() && !GameConfige::_isPlayWithAI; }

/// The battle hasn't begun in time.
void GiveUpBattle()
{
    // Goes out before `LeaveDuel`, which replaces the battle key that this request carries and
    // closes the battle socket.
    NetManager::RequestEndBattle(0);
    if (GameConfige::_gameType == GameType::P2VE) {
        NetManager::Request2VETimeOut();
    }
    GameConfige::_playerClickedAutoMatch = true;
    NetManager::LeaveDuel(20109);
}

}

// Battle session and outcome

void NetManager::RefreshSession()
{
    Request(1000,
        { { "battle_key", GameConfige::BattleKey() }, { "user_id", PlayerProfile::Instance().ID },
            { "battle_type", GameConfige::_gameType } });
    constexpr float kPatience = 10; // seconds
    // The wait is set up between the two requests and runs until `Battle_End` is deleted. If that
    // doesn't happen within 10 seconds, the battle is given up and the player is taken back to the
    // hall.
    TimeEventManager::Instance().InitTimeEvent(Battle_End, kPatience, GiveUpBattle)->Start();
    Request(1014, { { "battle_key", GameConfige::BattleKey() } });
}

/// Again until it has begun, as the question or its answer may be lost; the mask of a lost one would cover the fight.
void NetManager::RefreshSessionPlayWithAI(ActionCallback callback)
{
    constexpr float kPatience = 1; // seconds
    RequestQuietly(
        1017, { { "battle_key", GameConfige::BattleKey() }, { "user_id", PlayerProfile::Instance().ID } }, callback);
    // Each round asks once and sets up the next, a second later, with its own copy of the
    // callback. There is no limit on the rounds: deleting `Battle_End` is what ends them, so
    // whatever ends the wait for a battle has to do that.
    TimeEventManager::Instance()
        .InitTimeEvent(Battle_End, kPatience, [callback] { RefreshSessionPlayWithAI(callback); })
        ->Start();
}

void NetManager::ReadyToBattle(std::string_view battlekey, int canfight)
{
    Request(1008, { { "can_fight", canfight }, { "battle_key", battlekey } });
}

void NetManager::RequestWinBattle() { RequestQuietly(1012, { { "battle_key", GameConfige::BattleKey() } }); }

void NetManager::BattleWithAIDefeat() { RequestQuietly(1016); }

void NetManager::KeepDuelRecord(bool won)
{
    PlayerBattle& player = PlayerBattle::Instance();
    const GameType mode = GameConfige::_gameType;
    if (!GameConfige::_isPVP() || !player.CurRecordData || mode == GameType::P2VE || mode == GameType::Arena) {
        return;
    }
    // Taking the record out of the player makes this work once per duel: a second call finds none
    // and returns above. The modes excluded there keep theirs untouched.
    const auto record = std::exchange(player.CurRecordData, nullptr);
    // Turns the local result into the left side's. A local player on the left who won gives 1; one
    // on the right who lost gives 1 too, as both sides of the comparison are false; one on the
    // right who won gives 0.
    record->bLeftWin = won == GameManager::IsLocalLeft() ? 1 : 0;
    record->battleTime = Util::GetCurrentDateTime().Ticks();
    record->aiAbilityID = GameConfige::AIAbilityDataID;
    record->aiAbilityRate = GameConfige::AIAbilityRate;
    record->aiAttackCOE = GameConfige::AI_ATTACK_COE;
    // The hit reports need the battle's tally, so this has to run while the battle still exists.
    // Without it the record is saved all the same, with the reports it already had.
    if (const auto battle = GameManager::Instance()) {
        const BattleTally& tally = battle->Tally();
        record->left_hitReport = tally.HitReport(true, ServerText::Numbers(record->left_animals));
        record->right_hitReport = tally.HitReport(false, ServerText::Numbers(record->right_animals));
    }
    record->SaveToPlayerPrefab();
    player.UpdateOneRecord(record);
}

void NetManager::PlayerRunAway(int ispay) { Request(1013, { { "is_pay", ispay } }); }

void NetManager::PlayerUseMoneyRunAway(int cost) { Request(2063, { { "cost", cost } }); }

void NetManager::RequestEndBattle(int decreaseScore)
{
    Request(1015, { { "battle_key", GameConfige::BattleKey() }, { "decrease_score", decreaseScore } });
}

void NetManager::LeaveDuel(int words)
{
    GameConfige::SetBattleKey(""); // a reply has nothing left to end
    FloatWord::text(Util::GetLanguageStr(words));
    Net::Instance().CloseBattleSocket();
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    MakePtr<MainScene>(DuelHall())->Load();
}

void NetManager::RefreshPlayerExitInBattle(int exitedUserid, int isDisconnect, int isHome)
{
    Request(1020,
        { { "battle_key", GameConfige::BattleKey() }, { "user_id", exitedUserid }, { "is_disconnect", isDisconnect },
            { "is_home", isHome } });
}

// Shot synchronisation and talk

void NetManager::SycnOnAttack(std::string_view info, std::string_view info2)
{
    RequestQuietly(1002,
        { { "attack_str", info }, { "attack_str2", info2 }, { "battle_key", GameConfige::BattleKey() },
            { "battle_turn", CurrentTurn() } });
}

void NetManager::SyncOnAttackOver(std::string_view info, std::string_view info2, std::string_view otherParam)
{
    RequestQuietly(1006,
        { { "send_sync_infos", info }, { "send_sync_infos2", info2 }, { "battle_key", GameConfige::BattleKey() },
            { "battle_turn", CurrentTurn() }, { "other_param", otherParam } });
}

void NetManager::SendBattleDargArmFormation(int aniPosID, int isCancel)
{
    // Dragging is also possible where nobody watches, so outside a served duel the call does
    // nothing and callers needn't check.
    if (GameConfige::_isPVP() && !GameConfige::isReplay()) {
        RequestQuietly(2128,
            { { "ani_pos_id", aniPosID }, { "is_cancel", isCancel }, { "battle_key", GameConfige::BattleKey() } });
    }
}

void NetManager::SendBattleTalk(int talkType, int enemyID)
{
    // Type 1 is also shown on this side, by an event marked as the client's own, whether or not
    // anything is sent.
    if (talkType == 1) {
        auto talk = MakePtr<Event_OpenTalk>();
        talk->isClient = true;
        EventManager::Instance().SendEvent(EID_OpenTalk, talk);
    }
    // A negative id keeps the talk local; 0 is a valid enemy and is sent.
    if (enemyID >= 0) {
        RequestQuietly(1004,
            { { "send_msg_type", talkType }, { "battle_key", GameConfige::BattleKey() }, { "enemy_id", enemyID } });
    }
}

// What the server's messages hand to the battle

void NetManager::ReceiveBattleStart()
{
    if (const Maybe<GameManager> battle = LiveDuel()) {
        battle->_canStartGame = true;
    }
    // Stands outside the test on purpose of the wait itself: whatever scene is on, a start from
    // the server ends it. A timer left running would give up the battle or go on asking.
    TimeEventManager::Instance().DeleteAllTimeEventByID(Battle_End);
}

void NetManager::ReceiveChangeTurn(int turnIndex, bool)
{
    if (FacesOtherClient()) {
        NetSync::Instance().ReceiveChangeTurn(turnIndex);
    }
}

void NetManager::ReceieveEnemyAttack(std::string_view strResult, std::string_view strResult2)
{
    if (FacesOtherClient()) {
        NetSync::Instance().ReceiveSyncOnAttack(strResult, strResult2);
    }
}

void NetManager::ReceiveBattleSyncInfo(
    std::string_view strSyncInfo, std::string_view strSyncInfo2, std::string_view otherParam)
{
    if (FacesOtherClient()) {
        NetSync::Instance().ReceiveSyncOnAttackOver(strSyncInfo, strSyncInfo2, otherParam);
    }
}

void NetManager::ReceiveEnemySyncedInfo(std::string_view strInfo)
{
    if (FacesOtherClient()) {
        NetSync::Instance().ReceiveReconnectionSyncEnemy(strInfo);
    }
}

void NetManager::ReceiveBattleWinOrLose(bool isWin)
{
    // The message names no battle, so it can't be compared as in `ReceiveEnemyRunAway`; a live
    // duel that still has a key is the nearest test. A verdict that fails it leaves the timer
    // alone.
    if (LiveDuel() && !GameConfige::BattleKey().empty()) {
        TimeEventManager::Instance().DeleteAllTimeEventByID(Battle_End);
        NetSync::Instance().ReceiveVerdict(isWin);
    }
}

void NetManager::ReceiveEnemyRunAway(std::string_view key)
{
    // The key ties the news to this very battle: a late message about an earlier opponent would
    // otherwise end the present fight.
    if (const Maybe<GameManager> battle = LiveDuel(); battle && key == GameConfige::BattleKey()) {
        TimeEventManager::Instance().DeleteAllTimeEventByID(Battle_End);
        battle->EnemyRun();
    }
}

void NetManager::ReceiveEnterGame() { MakePtr<MainScene>()->Load(); }

void NetManager::ReceiveEnemyFormation(std::string_view strFormation)
{
    // Taken in whatever scene is on, unlike the shots and turns above, as it only fills the
    // player's data.
    PlayerBattle::Instance().SetEnemyInfo(std::string(strFormation));
}

void NetManager::ReceiveRoleFormation(std::string_view strFormation1, std::string_view strFormation2,
    std::string_view strFormation3, int formationID, int maxPower)
{
    constexpr int kManyRepairs = 10;
    std::array<std::string, 3> formations { std::string(strFormation1), std::string(strFormation2),
        std::string(strFormation3) };
    PlayerUnits& player = PlayerUnits::Instance();
    if (strFormation1.empty()) {
        // Limits the repairs, as each sends a formation to the server and the reply may be empty
        // again. From a count of 0, eleven go through, at counts 0 to 10; the next empty one
        // resets the count, reports a lost connection and leaves the player's formations as they
        // were.
        if (rechange_formation_count > kManyRepairs) {
            rechange_formation_count = 0;
            EventManager::Instance().SendEvent(EID_SockedDisconnect);
            return;
        }
        // Only the first formation is tested, but all three are replaced, so texts that came in
        // the other two are dropped. The defaults go both to the server and, below, to the player;
        // the id and power are used as received.
        formations = player.GetDefualtFormationStr(false);
        NetManager::ChangeFormation(formations[0], formations[1], formations[2], 1, 110);
        ++rechange_formation_count;
    }
    player.SetRoleInfo(formations[0], formations[1], formations[2], formationID, maxPower);
}

// This and the number setters that follow overwrite what is stored, so the server has to send
// totals, not changes: 500 after 300 leaves 500, not 800.
void NetManager::ReceivePlayerMoney(int64_t money) { PlayerWallet::Instance().Money = money; }

void NetManager::ReceivePlayerDiamond(int diamond) { PlayerWallet::Instance().Diamond = diamond; }

void NetManager::ReceivePlayerExp(int64_t exp) { PlayerLevel::Instance().Exp = exp; }

void NetManager::ReceivePlayerScore(int score) { PlayerScores::Instance().Score_normal = score; }

void NetManager::RecieveWinTimes(int time) { PlayerScores::Instance().SumWin = time; }

void NetManager::RecieveLoseTime(int time) { PlayerScores::Instance().SumLose = time; }

void NetManager::ReceivePlayerName(std::string_view name) { PlayerProfile::Instance().Name = name; }

void NetManager::ReceivePlayerIcon(std::string_view icon) { PlayerProfile::Instance().Icon = icon; }

void NetManager::ReceivePlayerID(int id)
{
    // Set before the private talk is initialised, so that this runs with the new player's id in
    // place.
    PlayerProfile::Instance().ID = id;
    PlayerSocial::Instance().InitPrivateTalk();
}

void NetManager::RecievePlayerProvince(std::string_view str) { PlayerProfile::Instance().Province = str; }

void NetManager::ReceiveBattleTalk(std::string_view str)
{
    // An empty text is replaced by "1", so `UpdateTalks` doesn't get an empty one from here.
    PlayerProfile::Instance().UpdateTalks(str.empty() ? "1" : str);
}
