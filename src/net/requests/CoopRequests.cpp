/*
 * Sends the requests of the co-op battles: rooms, invitations, stage data, sweeps and the result.
 * Most room steps share action 2791, where `type` picks the step and `extraParam` carries its
 * details as one text. Creating or joining a room goes through `EnterRoom`, which sends only from
 * within the check by `P2VEData`; the other steps send at once. Data, purchases and awards share
 * 2789 in a similar way. The result alone goes through `FightReport`, which keeps it on the device
 * until it is settled.
 */
#include "net/requests/CoopRequests.h"

#include "features/modes/P2VEData.h"
#include "net/requests/FightReport.h"
#include "net/requests/Request.h"
#include "settings/GameConfige.h"

namespace {

/// After the check of what a battle on this stage costs; 0 is any stage.
void EnterRoom(int stageID, int type, const std::string& room)
{
    // The request is made only if `TryJoinRoom` runs the function it is given. `room` refers to
    // the caller's temporary, so it is captured by copy to stay valid should that happen after
    // this function has returned.
    P2VEData::Instance().TryJoinRoom(stageID, [=] { Request(2791, { { "type", type }, { "extraParam", room } }); });
}

}

// Rooms

void NetManager::RequestCreat2VERoom(int stageID, int diffictyLevel)
{
    // Stage 12 at difficulty 3 gives "12,3,1"; the last part is fixed.
    EnterRoom(stageID, 1, Format("{0},{1},{2}", stageID, diffictyLevel, 1));
}

void NetManager::RequestFastJoin2VERoom(int stageID, int diffictyLevel)
{
    // Two parts only, "12,3" for stage 12 at difficulty 3, since type 2 names no room.
    EnterRoom(stageID, 2, Format("{0},{1}", stageID, diffictyLevel));
}

// The stage isn't known from a room's id, hence 0 for the check; the id itself goes as text.
void NetManager::RequestJoin2VERoom(int roomID) { EnterRoom(0, 3, std::to_string(roomID)); }

void NetManager::RequestQuit2VERoom() { Request(2791, { { "type", 4 }, { "extraParam", "" } }); }

void NetManager::Request2VEKickRole() { Request(2791, { { "type", 5 }, { "extraParam", "" } }); }

void NetManager::Request2VETimeOut() { Request(2791, { { "type", 6 }, { "extraParam", "" } }); }

// Sends directly, without the cost check that `RequestJoin2VERoom` makes.
void NetManager::RequestRobotJoinRoom(int roomID)
{
    Request(2791, { { "type", 7 }, { "extraParam", std::to_string(roomID) } });
}

void NetManager::RequestChangeRoomInfo(int difficulty, bool bPublic, bool bSubReady, bool bHelpMode)
{
    Request(2788,
        { { "difficulty", difficulty }, { "bPublic", bPublic }, { "bSubReady", bSubReady },
            { "bHelpMode", bHelpMode } });
}

void NetManager::Request2VEInvite(int roomID, int targetID)
{
    Request(2783, { { "roomID", roomID }, { "targetID", targetID } });
}

void NetManager::Request2VEInviteList(int type, int roomID)
{
    Request(2784, { { "type", type }, { "roomID", roomID } });
}

void NetManager::Request2VERoomList(int stageID, bool bNewList)
{
    std::string shown; // each id with a comma after it
    // A new list names no rooms. Otherwise the ids that `P2VEData` holds now go along: 4 and 9
    // give "4,9,", with the last comma left in.
    if (!bNewList) {
        for (const int roomID : P2VEData::Instance().Server2VERoomIDs()) {
            shown += std::to_string(roomID) + ",";
        }
    }
    Request(2790, { { "stageID", stageID }, { "roomIDs", shown } });
}

void NetManager::RequestStart2VEBattle(int roomID) { Request(2787, { { "roomID", roomID } }); }

void NetManager::Request2VEBattleResult(bool bWin, int roomID, int sumDamage, int turns)
{
    // 2786 has to stay in the table of `FightReport`, which throws for an action it doesn't know.
    // The field is spelled `bwin` there and not like the parameter.
    FightReport::Instance().Send(
        2786, { { "roomID", roomID }, { "sumDamage", sumDamage }, { "turns", turns }, { "bwin", bWin } });
}

// Co-op data, sweeps and ranks

void NetManager::RequestMy2VEInfo() { Request(2789, { { "type", 1 }, { "extraParam", 0 } }); }

// Shares action and type with `RequestMy2VEInfo`, so a `stageID` of 0 would make exactly that
// request.
void NetManager::RequsetUnlock2VEStage(int stageID) { Request(2789, { { "type", 1 }, { "extraParam", stageID } }); }

void NetManager::RequestBuy2VEBattleCount() { Request(2789, { { "type", 2 }, { "extraParam", 0 } }); }

void NetManager::Request2VEBattlePassAward(int stageId) { Request(2789, { { "type", 3 }, { "extraParam", stageId } }); }

void NetManager::Request2VEQuickBattle(int stageID, int count)
{
    Request(2769, { { "stageID", stageID }, { "count", count } });
}

void NetManager::RequestBuy2VESweepTicket(int count) { Request(2768, { { "count", count } }); }

void NetManager::Request2VERank(int stageID) { Request(2785, { { "stageID", stageID } }); }

// Robots and battle checks

void NetManager::RequestRobotActionAllowed(ActionCallback callback) { RequestQuietly(3001, {}, std::move(callback)); }

void NetManager::RequestSearchForRobot(int battleType) { Request(3002, { { "battle_type", battleType } }); }

// Goes without covering the screen, and names the battle by the key that is set at the moment of
// the call.
void NetManager::RequestIsSameWifi() { RequestQuietly(2044, { { "battleKey", GameConfige::BattleKey() } }); }
