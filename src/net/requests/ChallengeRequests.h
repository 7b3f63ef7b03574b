/*
 * Declares what the arena, the world boss, the rankings and the challenge modes can ask of the
 * server. No call returns a value, so a caller learns of an answer here only through a callback,
 * where one can be given. An arena result may be kept during the duel, after which it is either
 * sent or forgotten.
 */
#pragma once

#include <string_view>
#include <vector>

#include "net/Forward.h"

// The fixed underlying type makes these two complete enough to be passed by value without their
// headers.
enum class EOtherRankType : int;
enum class HonorRankType : int;
// Named only inside a reference to a vector, so the declaration is enough here; code that fills
// such a list needs the full type.
struct RequestInfo;

/// The arena tournament, the world boss, rank awards and the challenge modes.
namespace NetManager {

// Arena tournament
void RequestJoinArenaBattle();
void RequestArenaMatchBattle(int matchState);
void RequestArenaReadyBattle(int readyState, int leftUserId, int rightUserId);
// Three plain numbers in a row: group, winner, loser. Swapping the last two reports the opposite
// outcome.
void RequestArenaBattleResult(int group, int winUserId, int loseUserId, std::string_view battleKey);
/// Until that is sent: see `FightReport::Expect`.
void KeepArenaBattleResult(int group, int winUserId, int loseUserId, std::string_view battleKey);
// Takes no key, so it has to be called while the settings still hold the key of the duel whose
// result was kept.
void ForgetArenaBattleResult();
void RequestArenaBattleInfo(int type, int dataType);
void RequestArenaLogInfo(int type, int dataType);
void RequestArenaGuess(int dataType, int type, int group, int guess);
void RequestArenaShop(int shopId, int count);
void RequestArenaRank(int dataType);
void RequestArenaServers();
void RequestArenaLike(int dataType, int userId);
void RequestArenaTimeFlag(int flag);
void RequestArenaAuditionAward();

// World boss
void RequestDevilBattle(ActionCallback callback = {});
void RequestBattleAttack(int score, ActionCallback callback = {});
// Call it once per attempt, as it also advances the missions of the day.
void RequestDevilBattleResult(int score, bool sweep, ActionCallback callback = {});
void RequestDevilReward(int devilBattleID, ActionCallback callback = {});
void RequestDevilInfo(ActionCallback callback = {});
void RequestDevilResult(ActionCallback callback = {});
void requestWorldPvBossPlayerInfo(ActionCallback callback = {});
void requestWorldBossServer(ActionCallback callback = {});
void requestCheckFirstRankCombinedService(ActionCallback callback = {});

// Rank activities and rank awards
void GetRankActivity(int typeId, int subType, bool onlyMe);
void RequestRankingAward();
void RequsetReachRankAward(int type);
void RequsetGetRankAward(int type, int id);
void RequsetGetRankFirstPlayer(ActionCallback callback = {});
void RequestSendRankAwardRed();
void RequestSendRankPlayerInfo(EOtherRankType type, HonorRankType awardType);
void RequestOneKeyRankAward();
void RequestGetRankFundAward(int id, int type);
void RequestHonorRankLike(int type, int userId);

// Competitions, daily challenge, trial gifts and other modes
void RequestCompetitionRank();
void RequestCompetitionLog();
void RequestCompetitionAward(int type, int param);
void RequestDailyChallengeResult(int isWin, int stageId);
void RequestDailyChallengeSweep(int stageType, int type, int param);
void RequestTrialGiftGet(int giftId);
// Of each entry only mission, step and first parameter are sent.
void RequestUploadingMeleeMission(const std::vector<RequestInfo>& requestInfo);
void RequestMeleeMissionRefresh(int type, int missionId);
void RequestNewModeAIInfo();
void RequestRescueOnekeybattle();

}
