/*
 * Gives the battle one set of free functions for what it asks of managers and screens. Each body
 * goes through PENDING(), whose result converts to the various return types, from plain numbers to
 * pointers and structs.
 */
#include "battle/Neighbours.h"

#include "core/Pending.h"

namespace Neighbours {

RescueMode& Rescue()
{
    PENDING();
    // One object serves the whole program: what a caller writes through the reference, say to
    // pagerUseCount, is still there for the next caller. It starts with the defaults of
    // RescueMode, so without a current event.
    static RescueMode mode;
    return mode;
}

bool OtherWorldBossIsHere() { return PENDING(); }
Ptr<FormationData> GetRescueFormation() { return PENDING(); }
int currentClothesId() { return PENDING(); }
int currentTitleId() { return PENDING(); }
float GetInhibitValue(const FormationData&, int) { return PENDING(); }
int SubPlayerID() { return PENDING(); }
bool IsFirstCoopStage() { return PENDING(); }
void OnMissionBegin(const std::string&) { PENDING(); }
void OnMissionCompleted(const std::string&) { PENDING(); }
void OnMissionFailed(const std::string&, const std::string&) { PENDING(); }
void UpdateWuZiLianZhuProgress(int, int, int) { PENDING(); }
Maybe<const std::vector<int>> differentAniList() { return PENDING(); }
void CheckSendMassage(AchievementType, int, int) { PENDING(); }
void ApplyFlyWhenTurnsOver(const Ref<Node>&) { PENDING(); }
bool IsHurtTempActor(int, int, int) { return PENDING(); }
int EnterNextFloor() { return PENDING(); }
int DailyChallengeStage() { return PENDING(); }
ArenaMatch CurrentArenaMatch() { return PENDING(); }
CityBattle CurrentCityBattle() { return PENDING(); }
void TellLostStage() { PENDING(); }
void TalkToTheWorld() { PENDING(); }
EChatChannel ChatChannel() { return PENDING(); }
void ChangeFlower(Node&, int) { PENDING(); }

}
