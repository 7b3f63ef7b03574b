#pragma once

#include "core/PlayerManager.h"
#include "features/missions/buyback/ResourceBackBase.h"

#include <map>

/// Missed rewards that can be bought back. The server tells what the player did; what he missed is worked out here.
/// An activity that has no kind counts as bought.
class ResourceBackManager : public PlayerManager<ResourceBackManager> {
public:
    static constexpr size_t RecordDays = 3;

    ResourceBackManager();

    void Clear();
    Maybe<ResourceBackBase> Kind(ActivityType type) const;
    bool HasDataByActivityType(ActivityType type) const { return Kind(type) != nullptr; }

    // How things stood on each day of the window. Of more than three the first are dropped.
    void AddYesterDay(int level) { AddSnapshot(_yesterDayLevel, level); }
    void AddToDay(int level) { AddSnapshot(_toDayLevel, level); }
    void AddYesterDayTowerHistoryPass(int floor) { AddSnapshot(_yesterDayTowerHistoryPass, floor); }
    void AddYesterDayPhysical(int stamina) { AddSnapshot(_yesterDayPhysical, stamina); }
    int YesterDayLevel(int index) const { return SnapshotOr(_yesterDayLevel, index, 1); }
    int ToDayLevel(int index) const { return SnapshotOr(_toDayLevel, index, 1); }
    int YesterDayTowerHistoryPass(int index) const { return SnapshotOr(_yesterDayTowerHistoryPass, index, 1); }
    int YesterDayPhysical(int index) const;

    bool HasDiamondBuy(ActivityType type) const { return !Kind(type) || Kind(type)->DiamondBuyCount > 0; }
    bool HasGoldBuy(ActivityType type) const { return !Kind(type) || Kind(type)->GoldBuyCount > 0; }
    ResourceBackBase::Items GetResourceListItems(ActivityType type) const;
    /// The activities that have something left and aren't bought with diamonds.
    std::vector<ActivityType> OpenActivities() const;
    int Calculate(ActivityType type, CostResourceType costType) const;
    int Calculate(CostResourceType costType) const;
    bool HasAllBuy() const { return OpenActivities().empty(); }
    bool HasAllGoldBuyAndNoDatas() const;
    /// Nothing is left that the player could pay for.
    bool HasAllDiamondBuyAndNoDatas() const;

private:
    using Snapshots = std::vector<int>;
    static void AddSnapshot(Snapshots& days, int value);
    static int SnapshotOr(const Snapshots& days, int index, int otherwise);

    std::map<ActivityType, std::unique_ptr<ResourceBackBase>> _resourcesDict;
    Snapshots _yesterDayLevel, _toDayLevel, _yesterDayTowerHistoryPass, _yesterDayPhysical;
};
