#pragma once

#include <cstdint>
#include <string_view>

#include "net/Forward.h"

/// An online duel from its first second to its end.
namespace NetManager {

// Battle session and outcome
void RefreshSession();
void RefreshSessionPlayWithAI(ActionCallback callback = {});
void ReadyToBattle(std::string_view battlekey, int canfight);
void RequestWinBattle();
void BattleWithAIDefeat();
/// Completes the record of a battle against a player and keeps it as a replay.
void KeepDuelRecord(bool won);
void PlayerRunAway(int ispay);
void PlayerUseMoneyRunAway(int cost);
void RequestEndBattle(int decreaseScore);
/// Tells the player by a text's number why the duel is off, and leads him back to where duels begin.
void LeaveDuel(int words);
void RefreshPlayerExitInBattle(int exitedUserid, int isDisconnect, int isHome);

// Shot synchronisation and talk
void SycnOnAttack(std::string_view info, std::string_view info2);
void SyncOnAttackOver(std::string_view info, std::string_view info2, std::string_view otherParam);
void SendBattleDargArmFormation(int aniPosID, int isCancel);
void SendBattleTalk(int talkType, int enemyID);

// What the server's messages hand to the battle
void ReceiveBattleStart();
void ReceiveChangeTurn(int turnIndex, bool needSyncAllInfo);
void ReceieveEnemyAttack(std::string_view strResult, std::string_view strResult2);
void ReceiveBattleSyncInfo(std::string_view strSyncInfo, std::string_view strSyncInfo2, std::string_view otherParam);
void ReceiveEnemySyncedInfo(std::string_view strInfo);
void ReceiveBattleWinOrLose(bool isWin);
void ReceiveEnemyRunAway(std::string_view key);
void ReceiveEnemyFormation(std::string_view strFormation);
void ReceiveRoleFormation(std::string_view strFormation1, std::string_view strFormation2,
    std::string_view strFormation3, int formationID, int maxPower);
void ReceivePlayerMoney(int64_t money);
void ReceivePlayerDiamond(int diamond);
void ReceivePlayerExp(int64_t exp);
void ReceivePlayerScore(int score);
void RecieveWinTimes(int time);
void RecieveLoseTime(int time);
void ReceivePlayerName(std::string_view name);
void ReceivePlayerIcon(std::string_view icon);
void ReceivePlayerID(int id);
void RecievePlayerProvince(std::string_view str);
void ReceiveBattleTalk(std::string_view str);
void ReceiveEnterGame();
inline void ReceiveAniArmAngle(int, float) { }

inline int rechange_formation_count = 0; // empty formations from the server that were replaced

}
