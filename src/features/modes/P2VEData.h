#pragma once

#include "base/Callback.h"
#include "core/Manager.h"

#include <vector>

/// The rooms in which two players meet to fight a boss.
class P2VEData : public SystemBasis<P2VEData> {
public:
    int MainPlayerID();
    int SubPlayerID(); // below 1: no partner
    bool IsFirstCoopStage(); // the room's stage is the first, and the player has not passed it yet
    std::vector<int> Server2VERoomIDs();
    void TryJoinRoom(int stageID, Callback<> join);
    void LeaveCoopSeat(); // of a second player who has said "ready"
    bool CanShow2VEBossRedPoint();
    int GetMaxPassStageID();
    int GetStageBattleRestCount(int stageID);
};
