#pragma once

#include "net/Forward.h"

/// Stages, idle rewards, rankings and the daily battle missions.
namespace NetManager {

// Stages and idle rewards
void RequestStages(ActionCallback callback = {});
void RequestChangeHangUp(int id, ActionCallback callback = {});
void RequestGetHangUpAward();
void RequestPVEQuickBattle(int stageId, int sweepAll, ActionCallback callback = {});
void RequestEliteSweepBuy(int stageId, ActionCallback callback = {});
void RequestGetWeeklyStageReward(ActionCallback callback = {});
void RequestChangeStageIQ(int isWin);
void RequestStageLevelBit(int levelbit);
inline void HangUp() { }
inline void RequestStageReplayTimes(int) { }

// Battle missions, rankings and rating
void RequsetSyncEverydayBattleMission();
void RequsetBattleMissionAward(int type);
void RequestRankingList();
void RequestRankingList_Week();
/// Both of them for the board at home, which keeps nobody waiting.
void RequestHonorRanks();
void RequestRankingList_Kinggroup();
void RequestOtherRanks(int type);
void RequestRankStarAward(int rankStarId, int type);
void RequestJudge();

}
