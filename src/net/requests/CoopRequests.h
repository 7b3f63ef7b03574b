#pragma once

#include "net/Forward.h"

/// The rooms of the co-op boss battles, and the robots that fill in.
namespace NetManager {

// Rooms
void RequestCreat2VERoom(int stageID, int diffictyLevel);
void RequestFastJoin2VERoom(int stageID, int diffictyLevel);
void RequestJoin2VERoom(int roomID);
void RequestQuit2VERoom();
void Request2VEKickRole();
void Request2VETimeOut();
void RequestRobotJoinRoom(int roomID);
void RequestChangeRoomInfo(int difficulty, bool bPublic, bool bSubReady, bool bHelpMode);
void Request2VEInvite(int roomID, int targetID);
void Request2VEInviteList(int type, int roomID);
void Request2VERoomList(int stageID, bool bNewList);
void RequestStart2VEBattle(int roomID);
void Request2VEBattleResult(bool bWin, int roomID, int sumDamage, int turns);

// Co-op data, sweeps and ranks
void RequestMy2VEInfo();
void RequsetUnlock2VEStage(int stageID);
void RequestBuy2VEBattleCount();
void Request2VEBattlePassAward(int stageId);
void Request2VEQuickBattle(int stageID, int count);
void RequestBuy2VESweepTicket(int count);
void Request2VERank(int stageID);

// Robots and battle checks
void RequestRobotActionAllowed(ActionCallback callback = {});
void RequestSearchForRobot(int battleType);
void RequestIsSameWifi();

}
