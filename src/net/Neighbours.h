#pragma once

#include "base/Callback.h"
#include "protocol/Forward.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

enum EUIResID : int;

/// What the network layer and the messages ask of classes that aren't written yet, each under the name that it will
/// have there. An operation goes from here, with its callers, once its owner is there.
namespace Neighbours {

// the root object and the scenes
void ShowServerBlockedMsg(bool resetNet); // GameRoot
double homeBackTimeNetDelayOkay(); // GameRoot
void LoadMainScene(EUIResID openAfter); // MainScene
void LoadMainScene(Callback<> openAfter = {}); // MainScene
bool InBattleScene(); // SceneLoadManager
bool CheckNeedToPlayMovie(); // GameRoot
void SetPlace(std::string_view name, bool isCity); // GameRoot::SetCity, SetCountry
void TranslateLocateInfo(std::string_view name, bool isCity); // GameRoot
void RefreshServerBulletin(); // GameRoot
bool InGVGModeScene(); // SceneLoadManager
void AddGMBox(); // the developers' panel on the root object, once
void LoadLoginScene(); // LoginScene, which sets UI_MaskBackGround::relogined when it is loaded
std::string PackageName(); // the application's identifier

// the publisher and the statistics
std::string GetTADistinctID(); // QoDataAnalyticsManager
void OnTAEvent(std::string_view name, const ActionParam& properties); // QoDataAnalyticsManager
void OnEventNew(int type, std::string_view text); // QoDataAnalyticsManager
void QUILLET_SDK_MARKPOINT(int point); // QuilletSDKManager
void QUILLET_SDK_UPDATE_ROLE(int type); // QuilletSDKManager, where the publisher's services are in use
void SetTime(); // QoDataAnalyticsManager
void SetAccountLevel(int level); // QoDataAnalyticsManager
void OnStart(); // QoDataAnalyticsManager, with the player's new name
void ReportDiamonds(int change, std::string_view reason); // OnReward, OnPurchase; 0: a payment is complete
void Purchase(int rechargeId); // PurchaseManager
void InitPurchaseKey(std::string_view key); // PurchaseManager
void PurchaseAndroid(std::string_view productId, std::string_view payload); // PurchaseManager
void GooglePlayPurchaseSuccess(std::string_view resultCode); // PurchaseManager
void CompletedSKPaymentTransaction(std::string_view identifier); // AppStore
void WXPay_Android(const ActionResult& order); // ThirdPlatformSDKManager
void Alipay(std::string_view order); // ThirdPlatformSDKManager

// screens
void FloatText(std::string_view text); // FloatWord::text
/// With one button, or two when `cancel` does something (UI_Tips).
void ShowMessageBox(std::string_view text, Callback<> okay = {}, Callback<> cancel = {}, std::string_view label = {});
void PlayLoginAni(); // UI_Tips
void CloseLoginAni(); // UI_Tips
void ShowGuestIDScreenShot(); // UI_Tips
void ShowOldPlayerFrame(std::string_view name, int diamond, int seed, int money); // UI_Tips
void ShowServerNotifyTalk(std::string_view text); // UI_Tips
void ShowSkipTutorial(bool secondIsDone); // UI_Tips
void ShowLevelUp(); // UIID_LevelUp with showType 1
void ShowChestReward(const ActionResult& reward); // UIID_ChestGet, or its queue while it shows
void OpenHeroGet(); // UIID_HeroGet, unless it is on top
void OpenElfGet(int selfincreaseID); // UIID_ElfGet
void ShowMajorChipItem(int id, int count); // UI_Tips
void HideNewItemTip(int itemId); // UI_Tips::NewItemTip, when it shows this item
void SetClearLoginPassport(bool clear); // UI_Register::CLEAR_LOGIN_PASSPORT
void SetLastRequestTopplayers(double now); // UI_Rank::last_request_topplayers
void OpenTalk(); // sends EID_OpenTalk with the battle screen's Event_OpenTalk

// the toolbox
std::string WordsFilter(std::string_view text); // Util

// formations
int GetBeastPower(int power); // BeastManager
int GetRolePower(); // LeadManager
void SendNewFormationToWars(); // CheckAndSendNewFormation of GuildWarManager, then of GVGManager

// battles and modes
int Turns(); // GameManager
int enemy_formation_power(); // BattleScene
bool FightsPlayer(); // the scene is a BattleScene whose EnemyID is above 0
int StageStars(); // the sum of PVEMissionManager::stars
int CurrentBatttleID(); // TrialTowerManager
int GetEmemyPower(int trialId); // TrialTowerManager
void SetLastRequestRankTime(double now); // TrialTowerManager
void AddRescueResult(
    ActionParam& event); // RescueModeManager: is_win, wounded_number, current_spoils_list, get_gold_number
void SetWinOrLose(bool win); // GuildWarManager::isWinOrLose
int GuildBattleId(); // GuildWarManager::battleId
void AddTimerFlag(int flag); // GVGManager::timerFlagList
std::vector<int> Server2VERoomIDs(); // P2VEData::server2VEList
void TryJoinRoom(int stageID, Callback<> join); // P2VEData

void ReleaseGVG(); // GVGManager::Release
void TreasureUpdated(); // BadgeManager
void AddPetHealthLog(const std::vector<ActionResult>& entries); // FriendVisitManager::petHealthLogList

// progress and the tutorial
void SetBeastLotteryFlagEnter(bool entered); // MainFastShowManager
void SetOwnRedEquip(); // MainFastShowManager, once
void CloseFingerTrigger(int hint); // NewBeeFingerManager, unless it was achieved
void ClearTriggers(); // NewbeeGuide
void ShowNewBee(int id); // NewBeeManager
void SetNewBeeKeyList(const std::vector<int>& keys); // NewBeeFingerManager
void ForgetCricleData(); // CricleOfFriends: firstGetCricleData and firstGetRedCricleData
void UpdateDailyMission(int type, int step, int param); // MissionManager
void UpdateToCheckDisplayFinishDic(int id); // AchievementManager

}
