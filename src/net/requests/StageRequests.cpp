/*
 * Sends the requests for stages, idle rewards, missions and rankings. Some calls share a number
 * and differ only in a field's value, so the value picks the meaning. Two ranking calls also stamp
 * the time in RankListState, and the level bit call keeps its own record in PlayerTutorial so as
 * not to repeat itself.
 */
#include "net/requests/StageRequests.h"

#include "core/player/PlayerTutorial.h"
#include "engine/object/Clock.h"
#include "net/ListState.h"
#include "net/requests/Request.h"

// Stages and idle rewards

void NetManager::RequestStages(ActionCallback callback)
{
    // Same number as RequestChangeHangUp, with 0 in place of a stage. RequestChangeHangUp(0) would
    // therefore send exactly this.
    Request(2034, { { "hangUpStageID", 0 } }, std::move(callback));
}

void NetManager::RequestChangeHangUp(int id, ActionCallback callback)
{
    Request(2034, { { "hangUpStageID", id } }, std::move(callback));
}

void NetManager::RequestGetHangUpAward() { RequestQuietly(2192); }

void NetManager::RequestPVEQuickBattle(int stageId, int sweepAll, ActionCallback callback)
{
    RequestQuietly(2196, { { "stageId", stageId }, { "sweepAll", sweepAll } }, std::move(callback));
}

void NetManager::RequestEliteSweepBuy(int stageId, ActionCallback callback)
{
    Request(2623, { { "stageId", stageId } }, std::move(callback));
}

void NetManager::RequestGetWeeklyStageReward(ActionCallback callback) { Request(2198, {}, std::move(callback)); }

void NetManager::RequestChangeStageIQ(int isWin) { RequestQuietly(2108, { { "isWin", isWin } }); }

void NetManager::RequestStageLevelBit(int levelbit)
{
    PlayerTutorial& player = PlayerTutorial::Instance();
    if (!player.IsStageLevelBitDone(levelbit)) {
        // Marked before the answer is in, so a second call for the same bit sends nothing
        // meanwhile.
        player.SetStageLevelBitDone(levelbit);
        Request(2616, { { "levelbit", levelbit } });
    }
}

// Battle missions, rankings and rating

void NetManager::RequsetSyncEverydayBattleMission() { Request(2184, { { "type", 100 } }); }

// A type of 100 would send the same as RequsetSyncEverydayBattleMission.
void NetManager::RequsetBattleMissionAward(int type) { Request(2184, { { "type", type } }); }

void NetManager::RequestRankingList()
{
    // Holds the time of asking, not of the answer, and on the unscaled clock.
    RankListState::last_request_topplayers = Clock::UnscaledNow();
    Request(2036);
}

void NetManager::RequestRankingList_Week() { Request(2008); }

void NetManager::RequestHonorRanks()
{
    // One stamp stands for the pair. RequestRankingList_Week, which sends 2008 alone, leaves it
    // untouched.
    RankListState::last_request_topplayers = Clock::UnscaledNow();
    RequestQuietly(2008);
    RequestQuietly(2036);
}

void NetManager::RequestRankingList_Kinggroup() { Request(2083); }

void NetManager::RequestOtherRanks(int type) { Request(2061, { { "rank_type", type } }); }

void NetManager::RequestRankStarAward(int rankStarId, int type)
{
    Request(2474, { { "rankStarId", rankStarId }, { "type", type } });
}

void NetManager::RequestJudge() { Request(2096); }
