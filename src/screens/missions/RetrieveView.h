#pragma once

#include "ui/kit/Page.h"

enum class ActivityType : int;
enum class CostResourceType : int;

/// Sells back a share of what the player has missed: of one activity, or of all.
class RetrieveView final : public Page {
public:
    void Refresh() override;

private:
    void OnShow() override;
    void ShowGoldAndDiamond();
    void UpdateScrollView();
    void onItemUpdate(View row, ActivityType type);
    /// Without an activity it buys all.
    void Offer(View button, std::optional<ActivityType> type, CostResourceType currency);
    void Buy(std::optional<ActivityType> type, CostResourceType currency, int cost);
};
