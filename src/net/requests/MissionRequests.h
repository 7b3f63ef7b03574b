/*
 * Declares the calls that report and collect sign-in rewards, missions, achievements, unit
 * missions, newcomer days, tutorial steps and stage awards. They are free functions in the shared
 * NetManager namespace, so a caller needs no object. They return nothing, so a result can't be
 * read from the call itself. Four of them take an ActionCallback that defaults to an empty one,
 * for callers that want to go on after their own request.
 */
#pragma once

#include "base/Dict.h"
#include "net/Forward.h"

#include <string_view>
#include <vector>

// A forward declaration is enough here because the lists are passed by reference. Code that builds
// or reads such a list must include the full type.
struct RequestInfo;

/// Sign-in, missions, achievements and the awards around them.
namespace NetManager {

// Sign-in and reward notices
void Signin(int signinType, int index);
void RequestSignInInfo();
void SigninVip(int id);
void RequestGetEveryDayReward();
void RequestSeenRewardMsg();
void RequestCheckNotSeenRewards();

// Missions and achievements
void RequestGetMissionData();
void RequestUpdateMissionProgress(int id, int counts);
// Takes a whole dictionary of int pairs, so several entries can go in one call, unlike the mission
// version above with its single id and count.
void RequestUpdateAchievemnetProgress(const Dict<int, int>& dic);
void RequestCheckAddMission();
void RequestDelateMission(int id);
void RequestRefreshMission(int id);
void RequestRefreshEveryDayKillAniMission(int counts);
void RequestGetEveryDayKillAniMissionAward();
void RequestUpdateDailyMission(int type, int missionId, int step, int extraParam);
void RequestDailyMissionAward(int livenessId, int isGuide);
void RequestMainMissionAward(int missionId);
void SyncTaskProgress(int missionType, int step, int param, bool reset);

// Unit missions, newcomer days, tutorial and function-unlock awards
void RequestActorMissionUpdate(const std::vector<RequestInfo>& requestInfo);
void RequestActorMissionAwardOrGrowth(int type, int actorId, int missionId);
void RequestNewbeeDayUpdate(const std::vector<RequestInfo>& requestInfo);
void RequestNewbeeDayAward(int missionId);
void RequestNewbeeDayExtra(int index);
void RequestGetTutorialAward(int index);
void RequestUpdateNewClick(int actorId);
void requestGetFunctionAward(int id);
void requestGetFunctionlookState(int id);
void RequestGetQuestAward();

// Stage, hang-up, pet-needs and collection-book awards
void RequestChapterAwardInfo();
void RequestGetChapterAward(int chapter, int index, int stageType);
void RequestOnHookAward(int typeId, int actorId);
// The callback may be left out; the default is an empty one, which callers can pass on without a
// check of their own.
void RequestGetWaterRequestAward(int actorID, ActionCallback callback = {});
void RequestGetFoodRequestAward(int actorID, ActionCallback callback = {});
void RequestUseExtarEnergy(int eggNumber);
void SendUseAnimalStr(std::string_view str);
void RequestUpgradeHonor(int itemId, ActionCallback callback = {});
void RequestBookAwardGet(int bookId, ActionCallback callback = {});

}
