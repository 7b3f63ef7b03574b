/*
 * Turns calls from the arena, the world boss, the rankings and the challenge modes into numbered
 * messages with named fields. Ordinary questions and claims go through `Request`, background ones
 * through `RequestQuietly`, and results of fights through `FightReport`. The arena result can also
 * be kept ahead of time and then sent or dropped. No state is held here: where a method takes a
 * callback it is passed on with the message.
 */
#include "net/requests/ChallengeRequests.h"

#include "features/RequestRecords.h"
#include "features/missions/MissionManager.h"
#include "net/requests/FightReport.h"
#include "net/requests/Request.h"
#include "settings/GameConfige.h"
#include "util/battle/BattleStart.h"

namespace {

// One builder for the sent and the kept result, so that the two cannot drift apart. The battle key
// in it is what `ForgetArenaBattleResult` later refers to.
ActionParam ArenaResult(int group, int winUserId, int loseUserId, std::string_view battleKey)
{
    return { { "group", group }, { "winUserId", winUserId }, { "loseUserId", loseUserId }, { "battleKey", battleKey } };
}

}

// Arena tournament

void NetManager::RequestJoinArenaBattle() { Request(2689); }

void NetManager::RequestArenaMatchBattle(int matchState) { Request(2690, { { "matchState", matchState } }); }

void NetManager::RequestArenaReadyBattle(int readyState, int leftUserId, int rightUserId)
{
    Request(6006, { { "readyState", readyState }, { "leftUserId", leftUserId }, { "rightUserId", rightUserId } });
}

void NetManager::RequestArenaBattleResult(int group, int winUserId, int loseUserId, std::string_view battleKey)
{
    FightReport::Instance().Send(6001, ArenaResult(group, winUserId, loseUserId, battleKey));
}

// Kept under the number that `RequestArenaBattleResult` sends with. A change of that number has to
// be made in all three methods that use 6001.
void NetManager::KeepArenaBattleResult(int group, int winUserId, int loseUserId, std::string_view battleKey)
{
    FightReport::Expect(6001, ArenaResult(group, winUserId, loseUserId, battleKey));
}

// Names the kept result by its battle key alone; group, winner and loser play no part.
void NetManager::ForgetArenaBattleResult() { FightReport::Drop(6001, { { "battleKey", GameConfige::BattleKey() } }); }

void NetManager::RequestArenaBattleInfo(int type, int dataType)
{
    Request(2691, { { "type", type }, { "dataType", dataType } });
}

void NetManager::RequestArenaLogInfo(int type, int dataType)
{
    Request(2692, { { "type", type }, { "dataType", dataType } });
}

// `dataType` comes before `type` here, the other way round than in the two requests above. All
// four are plain numbers, so swapped arguments compile unnoticed.
void NetManager::RequestArenaGuess(int dataType, int type, int group, int guess)
{
    Request(2693, { { "dataType", dataType }, { "type", type }, { "group", group }, { "guess", guess } });
}

void NetManager::RequestArenaShop(int shopId, int count)
{
    Request(2694, { { "shopId", shopId }, { "count", count } });
}

void NetManager::RequestArenaRank(int dataType) { Request(2695, { { "dataType", dataType } }); }

void NetManager::RequestArenaServers() { Request(2696); }

void NetManager::RequestArenaLike(int dataType, int userId)
{
    Request(2698, { { "dataType", dataType }, { "userId", userId } });
}

void NetManager::RequestArenaTimeFlag(int flag) { Request(6004, { { "flag", flag } }); }

void NetManager::RequestArenaAuditionAward() { Request(6005); }

// World boss

void NetManager::RequestDevilBattle(ActionCallback callback) { Request(4029, {}, std::move(callback)); }

// Passes a score as an ordinary request and moves no mission, unlike the final result below.
void NetManager::RequestBattleAttack(int score, ActionCallback callback)
{
    Request(4031, { { "score", score } }, std::move(callback));
}

void NetManager::RequestDevilBattleResult(int score, bool sweep, ActionCallback callback)
{
    FightReport::Instance().Send(4017, { { "score", score }, { "sweep", sweep } }, std::move(callback));
    constexpr int kWorldBoss = 84; // the mission of taking part
    // Both mission counters advance by 1 without waiting for the callback, and for a sweep just as
    // for a fight. Calling this again to repeat a report would therefore count a second time.
    MissionManager::Instance().UpdateDailyMission(kWorldBoss, 1, -1);
    Util::UpdateNewbeeDayMission(kWorldBoss, 1, -1, -1);
}

void NetManager::RequestDevilReward(int devilBattleID, ActionCallback callback)
{
    Request(4025, { { "id", devilBattleID } }, std::move(callback));
}

/// Quietly, as it is asked every few seconds: on a slow line its mask would never go.
void NetManager::RequestDevilInfo(ActionCallback callback) { RequestQuietly(4024, {}, std::move(callback)); }

void NetManager::RequestDevilResult(ActionCallback callback) { Request(4027, {}, std::move(callback)); }

void NetManager::requestWorldPvBossPlayerInfo(ActionCallback callback) { Request(5040, {}, std::move(callback)); }

void NetManager::requestWorldBossServer(ActionCallback callback) { Request(5079, {}, std::move(callback)); }

void NetManager::requestCheckFirstRankCombinedService(ActionCallback callback)
{
    Request(5078, {}, std::move(callback));
}

// Rank activities and rank awards

void NetManager::GetRankActivity(int typeId, int subType, bool onlyMe)
{
    Request(5036, { { "typeId", typeId }, { "subType", subType }, { "onlyMe", onlyMe } });
}

void NetManager::RequestRankingAward() { Request(2551); }

void NetManager::RequsetReachRankAward(int type) { Request(2552, { { "type", type } }); }

void NetManager::RequsetGetRankAward(int type, int id) { Request(2553, { { "type", type }, { "id", id } }); }

void NetManager::RequsetGetRankFirstPlayer(ActionCallback callback) { Request(2554, {}, std::move(callback)); }

void NetManager::RequestSendRankAwardRed() { Request(2555); }

void NetManager::RequestSendRankPlayerInfo(EOtherRankType type, HonorRankType awardType)
{
    Request(2556, { { "rank_type", type }, { "award_type", awardType } });
}

void NetManager::RequestOneKeyRankAward() { Request(2901); }

void NetManager::RequestGetRankFundAward(int id, int type) { Request(2793, { { "id", id }, { "type", type } }); }

void NetManager::RequestHonorRankLike(int type, int userId)
{
    Request(2622, { { "type", type }, { "userId", userId } });
}

// Competitions, daily challenge, trial gifts and other modes

void NetManager::RequestCompetitionRank() { Request(2625); }

void NetManager::RequestCompetitionLog() { Request(2626); }

void NetManager::RequestCompetitionAward(int type, int param)
{
    Request(2627, { { "type", type }, { "param", param } });
}

// The outcome of a fight, hence `FightReport`; the sweep below is an ordinary request.
void NetManager::RequestDailyChallengeResult(int isWin, int stageId)
{
    FightReport::Instance().Send(2645, { { "isWin", isWin }, { "stageId", stageId } });
}

void NetManager::RequestDailyChallengeSweep(int stageType, int type, int param)
{
    Request(2646, { { "stageType", stageType }, { "type", type }, { "param", param } });
}

void NetManager::RequestTrialGiftGet(int giftId) { Request(2653, { { "giftId", giftId } }); }

void NetManager::RequestUploadingMeleeMission(const std::vector<RequestInfo>& requestInfo)
{
    // Every entry closes with its own semicolon and the entries are joined by nothing, so two
    // missions give "4,1,0;7,2,30;" with a semicolon at the end, unlike the lists joined by ";"
    // elsewhere. An empty list is still sent, as an empty text.
    RequestQuietly(2611, { { "missionInfoStr", Joined(requestInfo, "", [](const RequestInfo& i) {
                                return Format("{0},{1},{2};", i.missionId, i.step, i.param1);
                            }) } });
}

void NetManager::RequestMeleeMissionRefresh(int type, int missionId)
{
    Request(2612, { { "type", type }, { "missionId", missionId } });
}

void NetManager::RequestNewModeAIInfo() { RequestQuietly(6009); }

void NetManager::RequestRescueOnekeybattle() { Request(6012); }
