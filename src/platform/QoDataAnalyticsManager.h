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
    void SetSuperProperties(std::string_view name, float value);
    std::string GetTADistinctID();
    void SetTime();
    void SetAccountLevel(int level);
    void ReportDiamonds(int change, std::string_view reason); // 0: a payment is complete
    void OnMissionBegin(const std::string& name);
    void OnMissionCompleted(const std::string& name);
    void OnMissionFailed(const std::string& name, const std::string& reason);
    void OnChestAdShown();
};
