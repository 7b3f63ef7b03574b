#pragma once

#include "protocol/Forward.h"

/// The steps of a login that belong to managers and screens that aren't written yet. Each says whose it is; its line in
/// SnapshotSteps.Pending.cpp goes when its owner is there.
namespace SnapshotSteps {

// what the snapshot holds for managers
void ApplyRole(const ActionResult& reply); // LeadManager: activeSkills, clothes, titles, lead…, titleGetId
void ApplyTrialTower(const ActionResult& reply); // TrialTowerManager: trialGifts
void ApplyBeasts(const ActionResult& reply); // BeastManager: beasts, lotteryScore
void ApplyBoneMarket(const ActionResult& reply); // BonemarketManager: bone…
void ApplyFirstRanks(const ActionResult& reply); // RankAwardManager::UpdateFirstPlayerInfo: honorRankFirstStr
void ApplyNewbeeDays(const ActionResult& reply); // NewbeeDayManager::UpdateExtraData: newbeeDayExtra
void ApplyPurchases(const ActionResult& reply); // EventData::UpdatePurchase: firstPurchaseStr, totalPurchaseStr

void ResetNotices(); // NoticeSystemManager
void ReportLogin(); // QoDataAnalyticsManager: LoginSuccess, the player's id and super properties
void SetUpDevice(); // GameRoot::SetIconFromUrl, PurchaseManager::InitPurchaseOrders
void RememberLogin(); // QoNotificationManager::RefreshNotification
void FetchScratchCard(); // TableEventActive: while a scratch-card event runs, RequestGetTodayWinStreakScratchCard
void FetchToken(); // UserTokenManager::DataInitialized = false; its service asks for all
void ResetGuildWar(); // GuildWarManager: isChangeType = true, guildWarLastInfoList and guildWarInfoList emptied
void OnGuildWarType(); // GuildWarManager::battleType has come: its awards, groups and formations
bool CityWarHasBegun(); // Util::IsUnlockFunction(GVG), GVGManager::GetFirstMatchTime
void ResetDayMarkers(); // NewBeeManager::LastPlayerLevel, MainFastShowManager
void SetWishEndTime(); // TableMainActivity: the end of activity 44
void SetTimeScale(); // GameRoot, with the player's setting once world speed is unlocked
void FetchArena(); // ArenaBattleManager::curBattleType: RequestArenaBattleInfo for types 1 and 2, RequestArenaRank
void MarkEntering(); // MainFastShowManager::isEnterGame and its kin

}
