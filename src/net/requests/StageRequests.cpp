#include "net/requests/StageRequests.h"

#include "core/player/PlayerData.h"
#include "engine/object/Clock.h"
#include "net/requests/Request.h"
#include "screens/ranks/UI_Rank.h"

// Stages and idle rewards

void StageRequests::RequestStages(ActionCallback callback)
{
    Request(2034, { { "hangUpStageID", 0 } }, std::move(callback));
}

void StageRequests::RequestChangeHangUp(int id, ActionCallback callback)
{
    Request(2034, { { "hangUpStageID", id } }, std::move(callback));
}

void StageRequests::RequestGetHangUpAward() { RequestQuietly(2192); }

void StageRequests::RequestPVEQuickBattle(int stageId, int sweepAll, ActionCallback callback)
{
    RequestQuietly(2196, { { "stageId", stageId }, { "sweepAll", sweepAll } }, std::move(callback));
}

void StageRequests::RequestEliteSweepBuy(int stageId, ActionCallback callback)
{
    Request(2623, { { "stageId", stageId } }, std::move(callback));
}

void StageRequests::RequestGetWeeklyStageReward(ActionCallback callback) { Request(2198, {}, std::move(callback)); }

void StageRequests::RequestChangeStageIQ(int isWin) { Request(2108, { { "isWin", isWin } }); }

void StageRequests::RequestStageLevelBit(int levelbit)
{
    PlayerData& player = PlayerData::Instance();
    if (!player.IsStageLevelBitDone(levelbit)) {
        player.SetStageLevelBitDone(levelbit);
        Request(2616, { { "levelbit", levelbit } });
    }
}

// Battle missions, rankings and rating

void StageRequests::RequsetSyncEverydayBattleMission() { Request(2184, { { "type", 100 } }); }

void StageRequests::RequsetBattleMissionAward(int type) { Request(2184, { { "type", type } }); }

void StageRequests::RequestRankingList()
{
    UI_Rank::last_request_topplayers = Clock::UnscaledNow();
    Request(2036);
}

void StageRequests::RequestRankingList_Week() { Request(2008); }

void StageRequests::RequestRankingList_Kinggroup() { Request(2083); }

void StageRequests::RequestOtherRanks(int type) { Request(2061, { { "rank_type", type } }); }

void StageRequests::RequestRankStarAward(int rankStarId, int type)
{
    Request(2474, { { "rankStarId", rankStarId }, { "type", type } });
}

void StageRequests::RequestJudge() { Request(2096); }
