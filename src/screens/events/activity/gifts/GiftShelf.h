#pragma once

#include "core/player/EventRecords.h"
#include "core/player/PlayerData.h"
#include "tables/events/CalendarTables.h"

/// The way of paying that claims a pack without a price.
inline constexpr int kFreeGiftClaim = 3;

/// The gifts that `Table` holds for a running activity, each as a `Gift` of its row and the times that it was bought.
/// Those that are sold out come last.
template <class Gift, class Table> std::vector<Gift> ReadGifts(int type, bool isPurchase)
{
    std::vector<Gift> gifts;
    const auto activity = TableMainActivity::Instance().GetCurData(type);
    if (!activity) {
        return gifts;
    }
    const auto bought = PlayerData::Instance().eventActivityData->GetListByType(type, isPurchase);
    for (const auto* row : Table::Instance().getList(type, activity->Group)) {
        const auto record
            = std::ranges::find(bought, static_cast<int>(row->Id), [](const auto& each) { return each->Id; });
        gifts.push_back({ row, record == bought.end() ? 0 : (*record)->limitCount });
    }
    std::ranges::stable_sort(gifts, {}, &Gift::IsMax);
    return gifts;
}
