#pragma once

#include "base/Lists.h"
#include "core/EventParam.h"
#include "core/PlayerManager.h"
#include "core/player/FormationData.h"
#include "features/modes/RescuePath.h"

#include <optional>
#include <string>
#include <vector>

class DataRescueMode;
struct RescueChange;

struct RescueEventInfo {
    int eventId = 0; // a `RescuePath::Kind`
    int posId = 1;
    int subId = 0; // from the top of its column
    int state = 0; // a `RescuePath::State`
    /// An animal's "type;level;star", a fight's "score;buff,buff,buff;taken", the boss's "score;place of its hero".
    std::string extraParam;
    int randomNum = 0; // degrees by which its card is tilted

    Maybe<const ::DataRescueMode> DataRescueMode() const;
    std::string Field(size_t index) const; // of `extraParam`; empty when it is missing
    int Number(size_t index) const;
    bool AwaitsBuff() const;
};

struct RescueActorTempInfo {
    int typeId = 0, level = 0, star = 0;
    bool operator==(const RescueActorTempInfo&) const = default;
};

/// `EID_RescueEventChange`.
struct EventChangeParam : EventParam {
    bool isShowAnimation = false;
};

/// The rescue map, which is crossed one event of each column at a time, and what the player has met on it.
class RescueModeManager : public PlayerManager<RescueModeManager> {
public:
    using Found = Maybe<RescueEventInfo>;

    // --- the map
    /// Adds an event that the server tells of, or changes the one that is known.
    void Store(RescueEventInfo told);
    /// Of two fights in a column the hard one gets the higher score.
    void CheckAndExchangeParam();
    Found GetEventInfo(int posId, int eventId, int subId);
    /// The fight that was chosen, else the last event done.
    Found GetCurrentPosInfo();
    Found GetLastPosInfo();
    Found GetBuffNotGetInfo();
    int GetNoDoCount(); // columns that are still to cross
    std::vector<RescueChange> GetChangeSendList(const RescueEventInfo& changeInfo);
    bool isCanChoose(int posId, int subId);
    bool isCanShowUnKonw(int posId); // whether a column is uncovered
    /// The way on from a done event: 0 none, 1 up, 2 down.
    int GetDoneLine(int posId, int eventId, int subId);
    bool IsClickRescueMode(); // nothing has been chosen yet
    bool isNotCanChallenge(); // the boss still stands
    bool IsCanChallengeBoss();
    bool IsCanGetBossAward();
    bool BossAwardWaits() { return IsCanGetBossAward() && !isGetBossAward; }
    bool HasNews() { return isNotCanChallenge() || BossAwardWaits(); }
    static std::string GetFingerSpriteName(int eventId);
    static int GetRandomNum();
    /// How much stronger and tougher the chosen buffs make an animal of the player.
    float AnimalFactor(int animalId) const;
    /// What an event gives this player, with his guild's and his grade's bonus.
    static IntLists AwardsOf(const RescueEventInfo& event, const Ints& extra = {});

    // --- RescueModeManager.Formation.cpp
    struct Enemy {
        Ptr<FormationData> formation;
        int power = 0; // as it is shown
    };
    static Enemy EnemyOf(const RescueEventInfo& fight);
    /// What the days that the player has come, and the fight's column, make of an enemy's strength.
    static float DayRate();
    static float DifficultyAt(int posId);
    std::vector<RescueActorTempInfo> GetCanTempActorList();
    bool IsHurtTempActor(int actorID, int level, int stars);
    /// Places for so many rescued animals: free ones, then those of the hurt, then any; fewer when they run out.
    std::vector<int> GetRandomPosId(size_t count, const Dict<int, Ptr<NewActorData>>& actorsDic) const;
    /// A copy of the player's formation with the rescued animals in it.
    Ptr<FormationData> GetRescueFormation();

    int64_t nextRefreshTime = 0; // ticks
    IntLists bossAwardList;
    bool isGetBossAward = false;
    Dict<int, std::vector<RescueEventInfo>> eventDic; // by column, each from the top
    std::vector<int> buffList;
    std::vector<int> hurtList; // real ids of units that were hurt before
    int pagerUseCount = 0;
    int rescueTurnCount = 0;
    std::optional<RescueEventInfo> currentInfo; // the fight
    int FireRainTurns = -1;
    int64_t loadRefreshTime = 0; // ticks until which losses count
    int money = 0;
    bool battleResult = false; // of the last battle

private:
    template <class Test> Found Last(Test test);
    Found ChosenAt(int posId);
    Found Boss();
};
