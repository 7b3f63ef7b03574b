#pragma once

#include "core/Manager.h"
#include "protocol/Forward.h"

#include <string>
#include <string_view>

/// Tells the statistics services what the player does.
class QoDataAnalyticsManager : public SystemBasis<QoDataAnalyticsManager> {
public:
    void StartGameAnalytics(std::string_view channel);
    void OnStart(); // with the player's data
    void OnEvent(std::string_view name);
    void OnEventNew(int type, std::string_view text);
    void OnTAEvent(std::string_view name, const ActionParam& properties);
    void TimeEvent(std::string_view name); // tells with the event how long it took from now
    std::string GetTADistinctID();
    void SetTime();
    void SetAccountLevel(int level);
    void OnMissionBegin(const std::string& name);
    void OnMissionCompleted(const std::string& name);
    void OnMissionFailed(const std::string& name, const std::string& reason);
    void OnChestAdShown();
    void LogIn(int userId);
    void SetSuperProperties(const ActionParam& properties); // they go with every later event
    void OnReward(int amount, std::string_view reason);
    void OnPurchase(std::string_view item, int count, int amount);
};
