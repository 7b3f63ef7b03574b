#pragma once

#include "base/Callback.h"
#include "core/player/FormationData.h"
#include "settings/GameType.h"

#include <string_view>

struct GVGMineInfo;

/// Starting battles from the screens outside them. Each of these writes what the battle needs to know into
/// `GameConfige` and loads the battle scene; some ask the server first.
namespace Util {

/// Every way into a battle begins with this and then writes what sets its battle apart, so that nothing comes over from
/// the last one. Only who fights once more keeps it all.
void NewBattle(GameType type);

void LoadPVEBattleScene(int stageID);
void LoadDailyChallenge(int stageId);
void LoadWorldBossScene(int stageID);
void LoadBossBattle(); // the guild's boss
void LoadTrialTowerBattle();
void LoadRescue(const Ptr<FormationData>& enemy_formation, int power);
void LoadGuildBattle(float enemyRate);
void LoadGVGBattle(int cityId, int posId, int teamId, int enemyUserId, const Ptr<GVGMineInfo>& myInfo,
    const Ptr<GVGMineInfo>& enemyInfo);
void LoadReplay(std::string_view replayDataStr, int replayType);
inline void LoadPVPBattleSceen(std::string_view) { }
inline void ChangeElfToStone(int, const Callback<>&) { }

/// Tell the statistics that a battle begins and how it ended.
void TAPointStartGame(int enemy_id, int enemy_level, int enemy_power);
void TAPointEndGame(bool isWin, int64_t money, int score, int chestId);

/// The result screens of some battles show the lucky award by itself.
bool ShowsLuckyAwardApart();

/// Each further try of an uncleared stage lowers the damage bonus of the first one.
void SetPVEBumpsRatio(int stageId);
float GetPVEBumpsRatio(int stageId);
/// Who has lost a stage or given it up waits before the next try, longer each time.
void DelayStage(int stageId);

/// May the player invite this user to a battle? If not, the player is told why.
bool ReadyBattle(int userId);
inline bool IsEliteStageId(int stageId) { return stageId > 9000; }
bool HasPassedStage(int stageID); // by the player
/// The highest stage up to this one that the player's level opens.
int StageAllowed(int maxStageID);
bool IsCanContinueStage(bool checkVit, bool isCheckEliteLose);

// --- progress of missions that count battles

void UpdateNewbeeDayMission(int type, int step, int param1, int param2);
void UpdateActorMission(int type, int step, int param1, int param2);
void UpdateMeleeMission(int type, int step, int param1, int param2); // nothing: the server counts these itself

}
