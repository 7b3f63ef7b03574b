/*
 * Groups player benefits by kind and finds VIP levels by number, by experience or by what they
 * grant. Both VIP tables keep level 0 under key 100, which their GetVIPData hides from callers.
 * OnInitialized prepares the benefit groups and the highest VIP level, so it has to run before
 * those are asked for.
 */
#include "tables/shops/VipTables.h"
#include "core/Manager.h"

TablePlayerBenefits& TablePlayerBenefits::Instance() { return Singleton<TablePlayerBenefits>::Instance(); }

TableVIPShop& TableVIPShop::Instance() { return Singleton<TableVIPShop>::Instance(); }

TableVIPShopTableBananaRate& TableVIPShopTableBananaRate::Instance()
{
    return Singleton<TableVIPShopTableBananaRate>::Instance();
}

TableVIP& TableVIP::Instance() { return Singleton<TableVIP>::Instance(); }

TableVIPNew& TableVIPNew::Instance() { return Singleton<TableVIPNew>::Instance(); }

namespace {

constexpr int kFirstKey = 100; // of level 0

}

void TablePlayerBenefits::OnInitialized()
{
    // Without this a second initialization would append the rows again.
    _tablePlayerBenefits.Clear();
    for (const DataPlayerBenefits& row : Values()) {
        TablePlayerBenefitsList& benefit = _tablePlayerBenefits[row.Type];
        benefit.TableData.push_back(&row);
        // The last positive number wins: extras of 0, 1.5 and 0 leave 1.5.
        benefit.Extra = row.extra > 0 ? row.extra : benefit.Extra;
        benefit.StartMinutes = row.StartMinutes > 0 ? row.StartMinutes : benefit.StartMinutes;
    }
}

Maybe<const DataVIP> TableVIP::GetVIPData(int vipLevel) const { return GetData(kFirstKey + vipLevel); }

Maybe<const DataVIP> TableVIP::GetVIPDataByExp(int vipExp) const
{
    const int levels = static_cast<int>(Count());
    if (levels < 2) {
        return nullptr;
    }
    const auto first = GetVIPData(0);
    if (first && vipExp <= first->LevelUpRecharge) {
        return first;
    }
    // The last level is taken from the row count, so levels must run from 0 without gaps.
    const auto last = GetVIPData(levels - 1);
    if (last && vipExp >= last->LevelUpRecharge) {
        return last;
    }
    for (int level = 0; level < levels - 1; ++level) {
        const auto row = GetVIPData(level);
        const auto next = GetVIPData(level + 1);
        // A level begins exactly at its own number: with 0, 100 and 300, experience 99 gives level
        // 0 and 100 gives level 1.
        if (row && next && row->LevelUpRecharge <= vipExp && vipExp < next->LevelUpRecharge) {
            return row;
        }
    }
    return nullptr;
}

void TableVIPNew::OnInitialized() { _maxLevel = Most(&DataVIPNew::level); }

Maybe<const DataVIPNew> TableVIPNew::GetVIPData(int vipLevel) const { return GetData(kFirstKey + vipLevel); }

int TableVIPNew::LevelAbove(int32_t DataVIPNew::* privilege, int value) const
{
    // Takes the first match, which is the lowest level only if the rows are in rising order.
    const auto row = First([=](const DataVIPNew& level) { return level.*privilege > value; });
    return row ? row->level : 0;
}

int TableVIPNew::Most(int32_t DataVIPNew::* column) const
{
    int most = 0;
    for (const DataVIPNew& row : Values()) {
        most = std::max(most, row.*column);
    }
    return most;
}
