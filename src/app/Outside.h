#pragma once

#include "base/Callback.h"
#include "tables/TableCells.h"
#include "ui/framework/EUIResID.h"
#include "util/Messages.h"

#include <string>
#include <string_view>

class Node;
class DataUnlockLevel;

/// What the root object, the scenes and the toolbox ask of screens and managers that aren't written yet, each under the
/// name that it will have there. An operation goes from here, with its callers, once its owner is there.
namespace Outside {

void ShowResources(int view); // UI_TipsResources.Show

// --- other overlays and screens

void CloseNewItemTip(); // UI_NewItemTip
void HideInvitation(); // UI_InvitationTip
void ResetReplayRequests(); // UI_Replays.lastRequestTime
/// Whether what the screen is for takes place now: UI_LimitHeroActivity, UI_Zillionaire, UI_WorldPvBoss, the arena.
bool IsShow(EUIResID screen);
int GetActorBadgePower(int typeId); // UI_MyroomNew
int GetTreasurePower(int typeId); // DisplayRoleTreasure

// --- the tutorial

/// The only node that may be pressed now; no path: all may.
struct GuideTarget {
    std::string path;
    std::string backup; // another that may be pressed too
    std::string dragEnd; // where a drag leads
};
GuideTarget GetGuideTarget();
void FlashGuideFinger();
void SetGuideFingerAnimation(Node& finger);
void EndGuide();
bool IsBattleUnlockFunction();
bool IsGuiding(int bigIndex); // the step that is shown

// --- managers

int boneOwnLimitLevel(); // BonemarketManager
int currentPass(); // TrialTowerManager
int CurrentBatttleID(); // TrialTowerManager: the floor
IntLists GetSweepAwardByTime(int seconds); // TrialTowerManager
int GetPlayerGradeId(); // EventData
std::string RescueSpoils(); // RescueModeManager: "item id,count;…" of the current event
bool IsEliteStageLose(); // MainFastShowManager
void UpdateDailyMission(int type, int step, int param); // MissionManager
int GetDayFromCreateTime(); // NewbeeDayManager
int NewbeeDayStep(int missionId); // NewbeeDayManager: 0 for one that wasn't begun
void RequestNewbeeDayMissionUpdate(int missionId, int step, int param1, int param2); // NewbeeDayManager
void RequestActorMissionUpdate(int missionId, int step, int param1, int param2); // ActorMissionManager
bool MainRoomNotice(); // BadgeManager: for the formation's animals, else those of the city war
void ForgetVisits(); // FriendVisitManager
void RefreshNotification(bool paused); // QoNotificationManager
void OnStartAnalytics(); // QoDataAnalyticsManager.OnStart, with the player's data
void OnEvent(std::string_view name); // QoDataAnalyticsManager
void TimeEvent(std::string_view name); // QoDataAnalyticsManager: tells with the event how long it took from now
void OnShareBack(); // ShareManager
bool StartDownLoadFestival(Callback<> loaded); // DownloadAssetBundle; false: there is none
void UnloadFestival();
bool MayShowCity(); // GVGManager: the tutorial and the player's teams let a city open at once
void RequestCityWar(); // GVGManager: what the war's screens show
/// An arena tournament may have moved on while the player fought.
void RefreshArena();
/// Gives up the seat of the second player in a co-op room that has said "ready".
void LeaveCoopSeat();

// --- battle

void ResumeLocalAI(); // LocalAIManager.onResume
void ReportUnfinishedCityWar(); // GVGManager.gvgBattleInfo, lost

}
