#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "net/Forward.h"

/// What the server is told when a battle has ended.
namespace NetManager {

/// What this client's side had in a battle: pairs of a type and a count, "101,2;105,1", in the order first met.
struct BattleTexts {
    std::string animals, boards; // fielded
    std::string animalused; // shots by animal
    std::string propGot; // picked up
    std::string animalrest, boardrest; // with hit points left
};
BattleTexts GetBattleResultStr();
/// The types of the selected formation, joined by ";".
void GetToPlayBattleStr(std::string& animals, std::string& boards);

void SendBattleResult(bool bWon, int moneyGet, int diamondGet, std::string_view actorChanges,
    std::string_view boardChanges, int expChange, ActionCallback callback = {});
/// Until the verdict on a duel comes, this client's own holds.
void KeepDuelResult(bool won);
void RequestBattleInfoLog(std::string_view animals, std::string_view boards, std::string_view animalused,
    std::string_view propGot, int rmbPurchase, int guildID, bool isWin, std::string_view restAnimals,
    std::string_view restBoards, int gametype, int score, bool enemyIsAI, int myPower, int enemyPower, int myLevel,
    int enemyLevel);
void SendBattleStatistics(std::string_view str, int enemyIsRobot);
void RequestStageEnd(int id, int score, int exp, int money, ActionCallback callback = {});
void RequestTrialTowerResult(int trialId, int win);
void LogTrialTower(int trialId, int win); // a part of it
void SendTrialTowerResult(int trialId, int win, ActionCallback callback = {}, Callback<> failed = {}); // the other
void RequestRescueFightResult(int posId, int eventId, int subId, int isWin, const std::vector<int>& list, int type);

}
