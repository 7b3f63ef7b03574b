#pragma once

#include "core/Manager.h"
#include "net/Forward.h"

#include <string>
#include <string_view>

/// Tells the statistics services what the player does. Without their addresses in the settings nothing is kept or sent.
class QoDataAnalyticsManager : public SystemBasis<QoDataAnalyticsManager> {
public:
    QoDataAnalyticsManager();
    ~QoDataAnalyticsManager() override;
    void Init() override;
    void InitTA();
    void StartGameAnalytics(std::string_view channel);
    void OnStart(); // with the player's data
    void OnEvent(std::string_view name);
    void OnEvent(std::string_view name, const ActionParam& properties);
    void OnEventNew(int type, std::string_view text);
    void OnTAEvent(std::string_view name, const ActionParam& properties);
    void TATrack(std::string_view name);
    void TimeEvent(std::string_view name); // tells with the event how long it took from now
    /// A random text that this device keeps. Game servers also know a guest's device by it.
    std::string GetTADistinctID();
    void SetTime();
    void SetAccountLevel(int level);
    void OnMissionBegin(const std::string& name);
    void OnMissionCompleted(const std::string& name);
    void OnMissionFailed(const std::string& name, const std::string& reason);
    void OnChestAdShown();
    void LogIn(int userId);
    void LogOut();
    void SetSuperProperties(const ActionParam& properties); // they go with every later event
    void OnReward(int amount, std::string_view reason);
    void OnPurchase(std::string_view item, int count, int amount);
    void OnUse(std::string_view item, int count);
    void OnChargeRequest(std::string_view order, std::string_view product, double money, std::string_view currency,
        double virtualAmount, std::string_view payment);
    void OnChargeSuccess(std::string_view order);

private:
    struct Services;
    void Identify();

    std::unique_ptr<Services> _services;
    std::string account_ID; // empty until a player is known
};
