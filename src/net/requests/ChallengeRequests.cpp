#include "net/requests/ChallengeRequests.h"

#include "features/RequestRecords.h"
#include "features/missions/MissionManager.h"
#include "net/requests/Request.h"
#include "util/battle/BattleStart.h"

// Arena tournament

void ChallengeRequests::RequestJoinArenaBattle() { Request(2689); }

void ChallengeRequests::RequestArenaMatchBattle(int matchState) { Request(2690, { { "matchState", matchState } }); }

void ChallengeRequests::RequestArenaReadyBattle(int readyState, int leftUserId, int rightUserId)
{
    Request(6006, { { "readyState", readyState }, { "leftUserId", leftUserId }, { "rightUserId", rightUserId } });
}

void ChallengeRequests::RequestArenaBattleResult(int group, int winUserId, int loseUserId, std::string_view battleKey)
{
    Request(6001,
        { { "group", group }, { "winUserId", winUserId }, { "loseUserId", loseUserId }, { "battleKey", battleKey } });
}

void ChallengeRequests::RequestArenaBattleInfo(int type, int dataType)
{
    Request(2691, { { "type", type }, { "dataType", dataType } });
}

void ChallengeRequests::RequestArenaLogInfo(int type, int dataType)
{
    Request(2692, { { "type", type }, { "dataType", dataType } });
}

void ChallengeRequests::RequestArenaGuess(int dataType, int type, int group, int guess)
{
    Request(2693, { { "dataType", dataType }, { "type", type }, { "group", group }, { "guess", guess } });
}

void ChallengeRequests::RequestArenaShop(int shopId, int count)
{
    Request(2694, { { "shopId", shopId }, { "count", count } });
}

void ChallengeRequests::RequestArenaRank(int dataType) { Request(2695, { { "dataType", dataType } }); }

void ChallengeRequests::RequestArenaServers() { Request(2696); }

void ChallengeRequests::RequestArenaLike(int dataType, int userId)
{
    Request(2698, { { "dataType", dataType }, { "userId", userId } });
}

void ChallengeRequests::RequestArenaTimeFlag(int flag) { Request(6004, { { "flag", flag } }); }

void ChallengeRequests::RequestArenaAuditionAward() { Request(6005); }

// World boss

void ChallengeRequests::RequestDevilBattle(ActionCallback callback) { Request(4029, {}, std::move(callback)); }

void ChallengeRequests::RequestBattleAttack(int score, ActionCallback callback)
{
    Request(4031, { { "score", score } }, std::move(callback));
}

void ChallengeRequests::RequestDevilBattleResult(int score, bool sweep, ActionCallback callback)
{
    Request(4017, { { "score", score }, { "sweep", sweep } }, std::move(callback));
    constexpr int kWorldBoss = 84; // the mission of taking part
    MissionManager::Instance().UpdateDailyMission(kWorldBoss, 1, -1);
    Util::UpdateNewbeeDayMission(kWorldBoss, 1, -1, -1);
}

void ChallengeRequests::RequestDevilReward(int devilBattleID, ActionCallback callback)
{
    Request(4025, { { "id", devilBattleID } }, std::move(callback));
}

void ChallengeRequests::RequestDevilInfo(ActionCallback callback) { Request(4024, {}, std::move(callback)); }

void ChallengeRequests::RequestDevilResult(ActionCallback callback) { Request(4027, {}, std::move(callback)); }

void ChallengeRequests::requestWorldPvBossPlayerInfo(ActionCallback callback)
{
    Request(5040, {}, std::move(callback));
}

void ChallengeRequests::requestWorldBossServer(ActionCallback callback) { Request(5079, {}, std::move(callback)); }

void ChallengeRequests::requestCheckFirstRankCombinedService(ActionCallback callback)
{
    Request(5078, {}, std::move(callback));
}

// Rank activities and rank awards

void ChallengeRequests::GetRankActivity(int typeId, int subType, bool onlyMe)
{
    Request(5036, { { "typeId", typeId }, { "subType", subType }, { "onlyMe", onlyMe } });
}

void ChallengeRequests::RequestRankingAward() { Request(2551); }

void ChallengeRequests::RequsetReachRankAward(int type) { Request(2552, { { "type", type } }); }

void ChallengeRequests::RequsetGetRankAward(int type, int id) { Request(2553, { { "type", type }, { "id", id } }); }

void ChallengeRequests::RequsetGetRankFirstPlayer(ActionCallback callback) { Request(2554, {}, std::move(callback)); }

void ChallengeRequests::RequestSendRankAwardRed() { Request(2555); }

void ChallengeRequests::RequestSendRankPlayerInfo(EOtherRankType type, HonorRankType awardType)
{
    Request(2556, { { "rank_type", type }, { "award_type", awardType } });
}

void ChallengeRequests::RequestOneKeyRankAward() { Request(2901); }

void ChallengeRequests::RequestGetRankFundAward(int id, int type) { Request(2793, { { "id", id }, { "type", type } }); }

void ChallengeRequests::RequestHonorRankLike(int type, int userId)
{
    Request(2622, { { "type", type }, { "userId", userId } });
}

// Competitions, daily challenge, trial gifts and other modes

void ChallengeRequests::RequestCompetitionRank() { Request(2625); }

void ChallengeRequests::RequestCompetitionLog() { Request(2626); }

void ChallengeRequests::RequestCompetitionAward(int type, int param)
{
    Request(2627, { { "type", type }, { "param", param } });
}

void ChallengeRequests::RequestDailyChallengeResult(int isWin, int stageId)
{
    Request(2645, { { "isWin", isWin }, { "stageId", stageId } });
}

void ChallengeRequests::RequestDailyChallengeSweep(int stageType, int type, int param)
{
    Request(2646, { { "stageType", stageType }, { "type", type }, { "param", param } });
}

void ChallengeRequests::RequestTrialGiftGet(int giftId) { Request(2653, { { "giftId", giftId } }); }

void ChallengeRequests::RequestUploadingMeleeMission(const std::vector<RequestInfo>& requestInfo)
{
    Request(2611, { { "missionInfoStr", Joined(requestInfo, "", [](const RequestInfo& i) {
                         return Format("{0},{1},{2};", i.missionId, i.step, i.param1);
                     }) } });
}

void ChallengeRequests::RequestMeleeMissionRefresh(int type, int missionId)
{
    Request(2612, { { "type", type }, { "missionId", missionId } });
}

void ChallengeRequests::RequestNewModeAIInfo() { Request(6009); }

void ChallengeRequests::RequestRescueOnekeybattle() { Request(6012); }
