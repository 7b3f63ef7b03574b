#include "net/requests/CoopRequests.h"

#include "net/requests/Request.h"

// Rooms

void CoopRequests::RequestQuit2VERoom() { Request(2791, { { "type", 4 }, { "extraParam", "" } }); }

void CoopRequests::Request2VEKickRole() { Request(2791, { { "type", 5 }, { "extraParam", "" } }); }

void CoopRequests::Request2VETimeOut() { Request(2791, { { "type", 6 }, { "extraParam", "" } }); }

void CoopRequests::Request2VEInvite(int roomID, int targetID)
{
    Request(2783, { { "roomID", roomID }, { "targetID", targetID } });
}

void CoopRequests::Request2VEInviteList(int type, int roomID)
{
    Request(2784, { { "type", type }, { "roomID", roomID } });
}

void CoopRequests::RequestStart2VEBattle(int roomID) { Request(2787, { { "roomID", roomID } }); }

void CoopRequests::Request2VEBattleResult(bool bWin, int roomID, int sumDamage, int turns)
{
    Request(2786, { { "roomID", roomID }, { "sumDamage", sumDamage }, { "turns", turns }, { "bwin", bWin } });
}

// Co-op data, sweeps and ranks

void CoopRequests::RequestMy2VEInfo() { Request(2789, { { "type", 1 }, { "extraParam", 0 } }); }

void CoopRequests::RequsetUnlock2VEStage(int stageID) { Request(2789, { { "type", 1 }, { "extraParam", stageID } }); }

void CoopRequests::RequestBuy2VEBattleCount() { Request(2789, { { "type", 2 }, { "extraParam", 0 } }); }

void CoopRequests::Request2VEBattlePassAward(int stageId)
{
    Request(2789, { { "type", 3 }, { "extraParam", stageId } });
}

void CoopRequests::Request2VEQuickBattle(int stageID, int count)
{
    Request(2769, { { "stageID", stageID }, { "count", count } });
}

void CoopRequests::RequestBuy2VESweepTicket(int count) { Request(2768, { { "count", count } }); }

void CoopRequests::Request2VERank(int stageID) { Request(2785, { { "stageID", stageID } }); }

// Robots and battle checks

void CoopRequests::RequestRobotActionAllowed(ActionCallback callback) { RequestQuietly(3001, {}, std::move(callback)); }

void CoopRequests::RequestSearchForRobot(int battleType) { Request(3002, { { "battle_type", battleType } }); }
