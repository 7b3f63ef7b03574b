#pragma once

#include "base/Callback.h"
#include "base/DateTime.h"
#include "base/Dict.h"
#include "core/PlayerManager.h"
#include "net/RequestGuard.h"

#include <vector>

class Data2VEBattleStage;

/// The room that the player is in. "main" is its owner, "sub" his guest.
struct P2VERoomDetail {
    int mainPlayerID = 0;
    int subPlayerID = 0; // 0: the seat is empty
    std::string subPlayerName;
    int subPlayerLevel = 0;
    int difficultyLevel = 0;
    bool bPublic = false;
    bool bSubPlayerReady = false;
    bool bMainPlayerHelpMode = false; // he only helps, and spends nothing
    bool bSubPlayerHelpMode = false;
    int roomID = 0, stageID = 0;
    std::string mainPlayerName;
    int mainPlayerLevel = 0, mainPlayerSex = 0, mainClothesId = 0, mainTitleId = 0;
    int subPlayerSex = 0, subClothesId = 0, subTitleId = 0;
    int subPlayerMaxDifficulty = 0; // the highest that he has passed
    int robotCounter = 0; // how many the room has had
};

struct P2VERoom {
    int roomID = 0, mainUserID = 0, subUserID = 0, stageID = 0, difficultyLevel = 0;
    bool bPublic = false;
};

struct P2VERank {
    int mainUserID = 0, subUserID = 0, score = 0;
};

struct P2VEInviteInfo {
    int userID = 0, level = 0;
    std::string name;
    int sex = 0, power = 0, vipLevel = 0;
};

/// The rooms in which two players meet to fight a boss.
class P2VEData : public PlayerManager<P2VEData> {
public:
    static constexpr int kFirstStage = 1001, kHardest = 3;

    P2VEData();
    int MainPlayerID();
    int SubPlayerID(); // below 1: no partner
    bool IsFirstCoopStage(); // the room's stage is the first, and the player has not passed it yet
    std::vector<int> Server2VERoomIDs();
    /// Offers what he lacks for a fight. Whether he may enter all the same is for the server to say.
    void TryJoinRoom(int stageID, Callback<> join);
    /// Into somebody's room. Tells him when it has no place for him any more.
    void JoinRoom(int roomID);
    void LeaveRoom();
    /// Offers another fight, or tells why there is none. `then` runs when that is over.
    void OfferBattle(Callback<> then);
    int BattlePrice() const; // in gold
    int PurchasesLeft() const;
    bool CanGetPassAward(const Data2VEBattleStage& row) const;
    bool HasTakenPassAward(const Data2VEBattleStage& row) const;
    bool CanShow2VEBossRedPoint();
    int GetMaxPassStageID();
    int GetStageBattleCount(int stageID) const { return battleCountDic.Get(stageID); }
    int GetStageBattleRestCount(int stageID);

    static constexpr const char* kRobotsFace = "portrait-shiba";

    Ptr<P2VERoomDetail> my2VERoomData; // while the player is in a room
    std::vector<P2VEInviteInfo> inviteInfo;
    std::vector<P2VERank> rankList;
    std::vector<P2VERoom> server2VEList;
    Dict<int, int> passDic; // by stage, the highest difficulty passed; a locked stage is missing
    Dict<int, int> battleCountDic; // by stage, today
    std::vector<int> passAwardList; // rows whose award is taken
    DateTime lastForceQuickGameTime;
    int todayBuyBattleCountTimes = 0, extarBattleCount = 0;

private:
    void LeaveFromElsewhere();

    RequestGuard _joining;
    int _leftRoom = 0, _secondsElsewhere = 0;
};
