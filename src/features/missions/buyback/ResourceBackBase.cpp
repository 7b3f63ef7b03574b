/*
 * Works out what is left to buy back in one activity and how many days must be paid for. A derived
 * kind names what was missed on a day through `GetItems`, reading the server's records with
 * `Logged`. `GetAllItems` reduces those amounts by the purchases and keeps the result until
 * `Refresh` is set. Records and purchases are all placed by game days, which `WindowDay` turns
 * into an index.
 */
#include "features/missions/buyback/ResourceBackBase.h"

#include "core/player/PlayerProfile.h"
#include "tables/missions/ResourceTables.h"
#include "util/Time.h"

#include <cmath>

namespace {

using Times = ResourceBackBase::Times;

int GameDaysAgo(DateTime time)
{
    const DateTime today = Util::GameDay();
    return ToInt((today - Util::GetLogicRefreshTime(time)).TotalDays());
}

bool IsToday(DateTime time) { return GameDaysAgo(time) == 0; }

/// The day of the window that a time falls on.
int WindowDay(const Times& purchases, DateTime time)
{
    constexpr int kWindow = ResourceBackBase::kWindow;
    // Without purchases the window starts three days ago, so yesterday is day 2. If the first time
    // lies two days back, the start is 2 and yesterday becomes day 1.
    const int start = purchases.empty() ? kWindow : std::min(GameDaysAgo(purchases.front()), kWindow);
    return start - GameDaysAgo(time);
}

// Serves purchases with diamonds too. The first time is skipped, as it only sets the start. With a
// start three days ago, a purchase made yesterday falls on day 2 and marks day 1; one made today
// marks day 2.
bool IsGoldBuy(const Times& purchases, int index)
{
    return !purchases.empty() && std::any_of(purchases.begin() + 1, purchases.end(), [&](DateTime time) {
        return WindowDay(purchases, time) == index + 1;
    });
}

int GetLen(const Times& purchases)
{
    // Days at or beyond this length have nothing open in `CalCulateItemNum`, so a first diamond
    // time of today leaves nothing to buy back.
    return purchases.empty() ? 0 : std::min(GameDaysAgo(purchases.front()), ResourceBackBase::kWindow + 1);
}

}

void ResourceBackBase::RemoveResourceItem(int id)
{
    const auto found = std::ranges::find_if(_resourceBackDatas, [id](const ResourceBackData& record) {
        return record.Id == id && record.ResourceBackType == ResourceBackType::YesterDay;
    });
    if (found != _resourceBackDatas.end()) {
        _resourceBackDatas.erase(found);
        Refresh = true;
    }
}

std::vector<ResourceBackData> ResourceBackBase::GetResourceList() const
{
    std::vector<ResourceBackData> records = _resourceBackDatas;
    std::erase_if(records, [](const auto& record) { return record.ResourceBackType != ResourceBackType::YesterDay; });
    return records;
}

void ResourceBackBase::Clear()
{
    _resourceBackDatas.clear();
    DiamondBuyCount = 0;
    Refresh = true;
}

Maybe<const DataResourceBack> ResourceBackBase::Row() const
{
    return TableResourceBack::Instance()[static_cast<uint32_t>(_type)];
}

const ResourceBackBase::Items& ResourceBackBase::GetAllItems()
{
    if (Refresh) {
        Items open;
        // Without a price row nothing is offered, which `Calculate` relies on when it reads the
        // row.
        for (int day = 0; day < kWindow && Row(); ++day) {
            for (const auto& [item, count] : GetItems(day)) {
                // Each day is rounded by itself before the sum, and amounts that round to 0 leave
                // no entry.
                if (const int left = ToInt(std::nearbyint(CalCulateItemNum(count, day))); left > 0) {
                    open[item] += left;
                }
            }
        }
        tempItems = std::move(open);
        Refresh = false;
    }
    return tempItems;
}

// A purchase covers its day and all earlier ones, so both loops look from `index` onwards. A
// diamond purchase leaves nothing; each one with gold takes off its share. With a `GoldRate` of
// 0.5, 10 items become 5 after one purchase with gold and 2.5 after two.
float ResourceBackBase::CalCulateItemNum(int num, int index) const
{
    float factor = GetLen(DiamondlastBuyTime) > index ? 1 : 0;
    for (int day = index; day < GetLen(DiamondlastBuyTime); ++day) {
        factor = IsGoldBuy(DiamondlastBuyTime, day) ? 0 : factor;
    }
    for (int day = index; day < GetLen(GoldlastBuyTime); ++day) {
        factor *= IsGoldBuy(GoldlastBuyTime, day) ? 1 - Row()->GoldRate : 1;
    }
    return factor * static_cast<float>(num);
}

int ResourceBackBase::Calculate(CostResourceType costType)
{
    if (GetAllItems().Size() == 0) {
        return 0;
    }
    const bool isGold = costType == CostResourceType::Gold;
    return GetCostRate(isGold) * (isGold ? Row()->Gold : Row()->Diamond);
}

int ResourceBackBase::GetCostRate(bool isGold) const
{
    const int lived = GameDaysAgo(DateTime(PlayerProfile::Instance().RegisteTimeData));
    int open = 0;
    for (int day = 0; day < std::min(lived, kWindow); ++day) {
        const bool isPaid = IsGoldBuy(DiamondlastBuyTime, day) || (isGold && IsGoldBuy(GoldlastBuyTime, day));
        // A paid day also settles those before it, so the count starts over. If something was
        // missed on all three days and day 1 is paid, it runs 1, 0, 1.
        open = isPaid ? 0 : open + (GetItems(day).Size() > 0);
    }
    return open;
}

std::vector<int> ResourceBackBase::Logged(int index, ResourceBackType log, size_t newest) const
{
    auto left = static_cast<size_t>(std::ranges::count(_resourceBackDatas, log, &ResourceBackData::ResourceBackType));
    std::vector<int> values;
    for (const ResourceBackData& record : _resourceBackDatas) {
        // `left` goes down for each record of this log, whatever its day, so today's records use
        // up places among the newest too. Of 9 records with `newest` at 7, the first two are
        // passed over. Both logs are placed by the gold times.
        if (record.ResourceBackType == log && left-- <= newest && !IsToday(record.dateTime)
            && WindowDay(GoldlastBuyTime, record.dateTime) == index) {
            values.push_back(record.Id);
        }
    }
    return values;
}

std::vector<int> ResourceBackBase::Logged(int index, ResourceBackType log) const
{
    return Logged(index, log, SIZE_MAX);
}

int ResourceBackBase::LoggedValue(int index, ResourceBackType log) const
{
    constexpr size_t kNewest = 7;
    const std::vector<int> values = Logged(index, log, kNewest);
    return values.empty() ? 0 : values.front();
}
