/*
 * Gives seventeen methods of the statistics a body that is just `PENDING()`. They cover the start
 * of the service, the player's account and level, single and timed events, missions, rewards and
 * purchases. None passes its arguments on or calls another of these methods, and `GetTADistinctID`
 * returns whatever `PENDING()` yields.
 */
#include "platform/QoDataAnalyticsManager.h"

#include "core/Pending.h"

void QoDataAnalyticsManager::StartGameAnalytics(std::string_view) { PENDING(); }
void QoDataAnalyticsManager::OnStart() { PENDING(); }
void QoDataAnalyticsManager::OnEvent(std::string_view) { PENDING(); }
void QoDataAnalyticsManager::OnEventNew(int, std::string_view) { PENDING(); }
void QoDataAnalyticsManager::OnTAEvent(std::string_view, const ActionParam&) { PENDING(); }
void QoDataAnalyticsManager::TimeEvent(std::string_view) { PENDING(); }
std::string QoDataAnalyticsManager::GetTADistinctID() { return PENDING(); }
void QoDataAnalyticsManager::SetTime() { PENDING(); }
void QoDataAnalyticsManager::SetAccountLevel(int) { PENDING(); }
void QoDataAnalyticsManager::OnMissionBegin(const std::string&) { PENDING(); }
void QoDataAnalyticsManager::OnMissionCompleted(const std::string&) { PENDING(); }
void QoDataAnalyticsManager::OnMissionFailed(const std::string&, const std::string&) { PENDING(); }
void QoDataAnalyticsManager::OnChestAdShown() { PENDING(); }
void QoDataAnalyticsManager::LogIn(int) { PENDING(); }
void QoDataAnalyticsManager::SetSuperProperties(const ActionParam&) { PENDING(); }
void QoDataAnalyticsManager::OnReward(int, std::string_view) { PENDING(); }
void QoDataAnalyticsManager::OnPurchase(std::string_view, int, int) { PENDING(); }
