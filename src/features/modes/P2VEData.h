#pragma once

#include "base/Callback.h"
#include "core/PlayerManager.h"

#include <vector>

struct P2VERoomDetail {
    int mainPlayerID = 0;
    int subPlayerID = 0;
    std::string subPlayerName;
    int subPlayerLevel = 0;
    int difficultyLevel = 0;
    bool bPublic = false;
    bool bSubPlayerReady = false;
    bool bMainPlayerHelpMode = false;
    bool bSubPlayerHelpMode = false;
    int roomID = 0;
};

/// The rooms in which two players meet to fight a boss.
class P2VEData : public PlayerManager<P2VEData> {
public:
    int MainPlayerID();
    int SubPlayerID(); // below 1: no partner
    bool IsFirstCoopStage(); // the room's stage is the first, and the player has not passed it yet
    std::vector<int> Server2VERoomIDs();
    void TryJoinRoom(int stageID, Callback<> join);
    bool CanShow2VEBossRedPoint();
    int GetMaxPassStageID();
    int GetStageBattleRestCount(int stageID);

    Ptr<P2VERoomDetail> my2VERoomData; // while the player is in a room
};
