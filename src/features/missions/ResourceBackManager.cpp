/*
 * Runs `PENDING` and answers true, without looking at any activity.
 */
#include "features/missions/ResourceBackManager.h"

#include "features/missions/buyback/ResourceBackKinds.h"
#include "settings/EventSettings.h"
#include "ui/kit/Price.h"

#include <numeric>

// Builds one kind per activity that can be bought back and answers for all of them together.
ResourceBackManager::ResourceBackManager()
{
    // Types for which `MakeResourceBack` gives nothing get no entry, so the map holds no null and
    // `Kind` finds nothing for them.
    for (int type = 1; type <= static_cast<int>(ActivityType::Physical); ++type) {
        if (auto kind = MakeResourceBack(ActivityType(type))) {
            _resourcesDict[ActivityType(type)] = std::move(kind);
        }
    }
}

void ResourceBackManager::Clear()
{
    for (const auto& [type, kind] : _resourcesDict) {
        kind->Clear();
    }
    _yesterDayLevel = _toDayLevel = _yesterDayTowerHistoryPass = _yesterDayPhysical = {};
}

Maybe<ResourceBackBase> ResourceBackManager::Kind(ActivityType type) const
{
    const auto found = _resourcesDict.find(type);
    return found == _resourcesDict.end() ? nullptr : found->second.get();
}

void ResourceBackManager::AddSnapshot(Snapshots& days, int value)
{
    days.push_back(value);
    // At most one value is added at a time, so dropping one is enough: a fourth day pushes out the
    // first, and index 0 is then the second.
    if (days.size() > RecordDays) {
        days.erase(days.begin());
    }
}

int ResourceBackManager::SnapshotOr(const Snapshots& days, int index, int otherwise)
{
    return index >= 0 && index < std::ssize(days) ? days[static_cast<size_t>(index)] : otherwise;
}

int ResourceBackManager::YesterDayPhysical(int index) const
{
    // A day without a snapshot counts as one on which the whole sum of the gifts was on offer.
    const Ints& gifts = GameDefines::vitGiftEventAwardCountArr;
    return SnapshotOr(_yesterDayPhysical, index, std::accumulate(gifts.begin(), gifts.end(), 0));
}

ResourceBackBase::Items ResourceBackManager::GetResourceListItems(ActivityType type) const
{
    return Kind(type) ? Kind(type)->GetAllItems() : ResourceBackBase::Items();
}

std::vector<ActivityType> ResourceBackManager::OpenActivities() const
{
    std::vector<ActivityType> open;
    for (const auto& [type, kind] : _resourcesDict) {
        // `GetAllItems` may work the amounts out anew here, although this method is const: the
        // map's pointers don't pass constness on to the kinds.
        if (kind->DiamondBuyCount <= 0 && kind->GetAllItems().Size() > 0) {
            open.push_back(type);
        }
    }
    return open;
}

int ResourceBackManager::Calculate(ActivityType type, CostResourceType costType) const
{
    // `HasDiamondBuy` is also true for a type without a kind, so `Kind` is not null on the right.
    return HasDiamondBuy(type) ? 0 : Kind(type)->Calculate(costType);
}

int ResourceBackManager::Calculate(CostResourceType costType) const
{
    int sum = 0;
    for (const ActivityType type : OpenActivities()) {
        sum += Calculate(type, costType);
    }
    return sum;
}

bool ResourceBackManager::HasAllGoldBuyAndNoDatas() const
{
    // With no open activity this is true, as it is for `HasAllDiamondBuyAndNoDatas`.
    return std::ranges::all_of(OpenActivities(), [this](ActivityType type) { return HasGoldBuy(type); });
}

bool ResourceBackManager::HasAllDiamondBuyAndNoDatas() const
{
    return std::ranges::none_of(OpenActivities(), [this](ActivityType type) {
        // Each activity is held against the purse by itself, not against the sum of all. Gold only
        // counts where gold hasn't been used yet, while diamonds can still follow a purchase with
        // gold.
        return Kit::Owned(Kit::kDiamonds) >= Calculate(type, CostResourceType::Diamond)
            || (!HasGoldBuy(type) && Kit::Owned(Kit::kGold) >= Calculate(type, CostResourceType::Gold));
    });
}
