/*
 * Gives callers functions to link against while the owners of these operations aren't written. All
 * but `ResumeLocalAI` do nothing except run `PENDING()`, whose result also serves as the return
 * value where one is due. The arguments are dropped, so no call here has an effect that depends on
 * them.
 */
#include "app/Outside.h"

#include "battle/LocalAIManager.h"
#include "core/Pending.h"

namespace Outside {

void ShowResources(int) { PENDING(); }
void CloseNewItemTip() { PENDING(); }
void HideInvitation() { PENDING(); }
void ResetReplayRequests() { PENDING(); }
bool IsShow(EUIResID) { return PENDING(); }
int GetActorBadgePower(int) { return PENDING(); }
int GetTreasurePower(int) { return PENDING(); }
// `PENDING()` has to convert to every return type used here, from `bool` and `int` to lists,
// strings and this struct.
GuideTarget GetGuideTarget() { return PENDING(); }
void FlashGuideFinger() { PENDING(); }
void SetGuideFingerAnimation(Node&) { PENDING(); }
void EndGuide() { PENDING(); }
bool IsBattleUnlockFunction() { return PENDING(); }
bool IsGuiding(int) { return PENDING(); }
int boneOwnLimitLevel() { return PENDING(); }
int currentPass() { return PENDING(); }
IntLists GetSweepAwardByTime(int) { return PENDING(); }
int GetPlayerGradeId() { return PENDING(); }
int CurrentBatttleID() { return PENDING(); }
std::string RescueSpoils() { return PENDING(); }
bool IsEliteStageLose() { return PENDING(); }
void UpdateDailyMission(int, int, int) { PENDING(); }
int GetDayFromCreateTime() { return PENDING(); }
int NewbeeDayStep(int) { return PENDING(); }
void RequestNewbeeDayMissionUpdate(int, int, int, int) { PENDING(); }
void RequestActorMissionUpdate(int, int, int, int) { PENDING(); }
void TimeEvent(std::string_view) { PENDING(); }
bool MainRoomNotice() { return PENDING(); }
void ForgetVisits() { PENDING(); }
void RefreshNotification(bool) { PENDING(); }
void OnStartAnalytics() { PENDING(); }
void OnEvent(std::string_view) { PENDING(); }
void OnShareBack() { PENDING(); }
// The callback is neither kept nor called here, so a caller can't count on it to go on.
bool StartDownLoadFestival(Callback<>) { return PENDING(); }
void UnloadFestival() { PENDING(); }
bool MayShowCity() { return PENDING(); }
void RequestCityWar() { PENDING(); }
void RefreshArena() { PENDING(); }
void LeaveCoopSeat() { PENDING(); }
// The one operation that reaches a real owner, which is why this file includes `LocalAIManager.h`.
void ResumeLocalAI() { LocalAIManager::getInstance().onResume(); }
void ReportUnfinishedCityWar() { PENDING(); }

}
