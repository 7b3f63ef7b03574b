#pragma once

#include "base/Geometry.h"
#include "battle/Forward.h"
#include "core/FormationData.h"
#include "engine/object/Node.h"

#include <optional>
#include <string>
#include <vector>

enum class EChatChannel : int;

/// What the achievements count.
enum class AchievementType : int {
    打掉动物 = 1, // animals knocked out, by type
    动物打掉 = 2, // … by what knocked them out
    翻盘胜利 = 3, // victories after a bad start
    完美胜利 = 4, // … without a loss
    模式胜利 = 6, // … by kind of battle
    多杀 = 7, // several in one turn
    打掉板 = 12, // boards broken, by type
    进行对战 = 13, // battles
};

/// What a battle asks of managers and screens that aren't written yet. An operation goes from here, with its callers,
/// once its owner is there.
namespace Neighbours {

/// RescueModeManager: the event of the rescue map that is being fought.
struct RescueMode {
    struct Event {
        int posId = 1;
        int eventId = 0;
        int subId = 0;
        std::string extraParam;
    };
    std::vector<int> buffList;
    std::vector<int> hurtList; // real ids of units that were hurt before
    int pagerUseCount = 0;
    int FireRainTurns = 0;
    int64_t loadRefreshTime = 0; // ticks until which losses count
    std::optional<Event> currentInfo;
};
RescueMode& Rescue();

bool OtherWorldBossIsHere(); // UI_WorldPvBoss: UnlockOtherWorldBoss and BeingOtherWorldBoss
Ptr<FormationData> GetRescueFormation(); // RescueModeManager
int currentClothesId(); // LeadManager
int currentTitleId(); // LeadManager
float GetInhibitValue(const FormationData& formation, int teamId); // GVGManager
int SubPlayerID(); // P2VEData::my2VERoomData; below 1: no partner
bool IsFirstCoopStage(); // P2VEData: the room's stage is 1001, which the player has not passed yet
void OnMissionBegin(const std::string& name); // QoDataAnalyticsManager
void OnMissionCompleted(const std::string& name); // QoDataAnalyticsManager
void OnMissionFailed(const std::string& name, const std::string& reason); // QoDataAnalyticsManager
void UpdateWuZiLianZhuProgress(int type, int step, int param); // EventData
/// EventData::differentAniList: animals that have already dealt a last blow. Nothing while the event doesn't run.
Maybe<const std::vector<int>> differentAniList();
void CheckSendMassage(AchievementType type, int count, int param); // AchievementManager
void ApplyFlyWhenTurnsOver(const Ref<Node>& object); // BalloonATKAndDamage, BombItem
bool IsHurtTempActor(int actorID, int level, int stars); // RescueModeManager
int EnterNextFloor(); // ++TrialTowerManager::CurrentBatttleID
int DailyChallengeStage(); // DailyChallengeManager::battleStageId
/// ArenaBattleManager
struct ArenaMatch {
    int group = 0;
    int leftUserId = 0;
    int rightUserId = 0;
};
ArenaMatch CurrentArenaMatch();
/// GVGManager::gvgBattleInfo
struct CityBattle {
    int cityId = 0, posId = 0, teamId = 0, enemyUserId = 0, myPower = 0, enemyPower = 0;
};
CityBattle CurrentCityBattle();
void TellLostStage(); // QoDataAnalyticsManager::OnTAEvent, fortuitous_meeting_end
void TalkToTheWorld(); // UI_Main::isGuildTalkMode
EChatChannel ChatChannel(); // ChatManager::Channel
void ChangeFlower(Node& knot, int level); // DazuihuaChangeTexture::ChangeStrength below the knot

}
