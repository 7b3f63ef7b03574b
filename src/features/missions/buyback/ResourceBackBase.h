#pragma once

#include "base/Dict.h"
#include "features/RequestRecords.h"

#include <vector>

class DataResourceBack;

enum class ActivityType : int { ActivityTask = 1, ReliefOperation, ProvingGrounds, RankExp, Vit, melee, Physical };
enum class CostResourceType : int { Gold, Diamond };
enum class ResourceBackType : int { YesterDay, Today };

/// What the player has missed in one activity during the window of the last three days, and what buying it back costs.
/// The days of the window count from 0. The first time in a list of purchases may move the window's start later; each
/// further one marks the day before it, and with it all earlier days, as bought.
class ResourceBackBase {
public:
    static constexpr int kWindow = 3;
    using Items = Dict<int, int>; // amounts by item
    using Times = std::vector<DateTime>;

    explicit ResourceBackBase(ActivityType type)
        : _type(type)
    {
    }
    virtual ~ResourceBackBase() = default;

    void AddResourceItem(const ResourceBackData& record) { _resourceBackDatas.push_back(record); }
    /// The first record of the past days with that value.
    void RemoveResourceItem(int id);
    /// The records of the past days.
    std::vector<ResourceBackData> GetResourceList() const;
    void SetDiamondLastBuyDateTime(Times times) { DiamondlastBuyTime = std::move(times); }
    void SetGoldLastBuyDateTime(Times times) { GoldlastBuyTime = std::move(times); }
    /// The purchases with gold, and all times, stay until the server tells others.
    void Clear();
    /// What is still open of all days; kept until `Refresh` is set.
    const Items& GetAllItems();
    int Calculate(CostResourceType costType);
    /// The days that are still to be paid for. What diamonds have paid coins needn't.
    int GetCostRate(bool isGold) const;

    int DiamondBuyCount = 0, GoldBuyCount = 0; // above 0: bought
    bool Refresh = true;

protected:
    /// All that was missed on that day, bought or not.
    virtual Items GetItems(int index) const = 0;
    /// What the server has logged for that day, in its order.
    std::vector<int> Logged(int index, ResourceBackType log = ResourceBackType::YesterDay) const;
    /// The first of them, or 0. Only the seven newest records count.
    int LoggedValue(int index, ResourceBackType log = ResourceBackType::YesterDay) const;

private:
    Maybe<const DataResourceBack> Row() const;
    std::vector<int> Logged(int index, ResourceBackType log, size_t newest) const;
    float CalCulateItemNum(int num, int index) const;

    ActivityType _type;
    std::vector<ResourceBackData> _resourceBackDatas;
    Times DiamondlastBuyTime, GoldlastBuyTime;
    Items tempItems;
};
