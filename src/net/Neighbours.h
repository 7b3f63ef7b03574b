#pragma once

#include "base/Callback.h"
#include "protocol/Forward.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// What the network layer and the messages ask of classes that aren't written yet, each under the name that it will
/// have there. An operation goes from here, with its callers, once its owner is there.
namespace Neighbours {

// the root object
void SetPlace(std::string_view name, bool isCity); // GameRoot::SetCity, SetCountry
void TranslateLocateInfo(std::string_view name, bool isCity); // GameRoot
void RefreshServerBulletin(); // GameRoot
void AddGMBox(); // the developers' panel on the root object, once
std::string PackageName(); // the application's identifier

// the publisher and the statistics
std::string GetTADistinctID(); // QoDataAnalyticsManager
void OnTAEvent(std::string_view name, const ActionParam& properties); // QoDataAnalyticsManager
void OnEventNew(int type, std::string_view text); // QoDataAnalyticsManager
void SetTime(); // QoDataAnalyticsManager
void SetAccountLevel(int level); // QoDataAnalyticsManager
void ReportDiamonds(int change, std::string_view reason); // OnReward, OnPurchase; 0: a payment is complete
void Purchase(int rechargeId); // PurchaseManager
void InitPurchaseKey(std::string_view key); // PurchaseManager
void PurchaseAndroid(std::string_view productId, std::string_view payload); // PurchaseManager
void GooglePlayPurchaseSuccess(std::string_view resultCode); // PurchaseManager
void CompletedSKPaymentTransaction(std::string_view identifier); // AppStore

// screens
void ShowChestReward(const ActionResult& reward); // UIID_ChestGet, or its queue while it shows
void OpenElfGet(int selfincreaseID); // UIID_ElfGet
void HideNewItemTip(int itemId); // UI_Tips::NewItemTip, when it shows this item
void SetLastRequestTopplayers(double now); // UI_Rank::last_request_topplayers

// formations
int GetBeastPower(int power); // BeastManager
int GetRolePower(); // LeadManager
void SendNewFormationToWars(); // CheckAndSendNewFormation of GuildWarManager, then of GVGManager

// battles and modes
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
void UpdateToCheckDisplayFinishDic(int id); // AchievementManager

}
