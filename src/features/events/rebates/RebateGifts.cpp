/*
 * Turns the rows of the open-server and limit shop tables into one common kind of gift and tells
 * whether a free one is still to be had. Rows are picked by group, which comes from EventData for
 * the open server and from the activity's edition for a limit shop. The notices build their gifts
 * afresh from those rows and set them against the bought counts in EventData. The list of offered
 * shops goes through the same row lookup, both to filter and to sort.
 */
#include "features/events/rebates/RebateGifts.h"

#include "core/player/PlayerLevel.h"
#include "features/events/EventData.h"
#include "features/events/rebates/RebateSteps.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EventGroups.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/ShopTables.h"

#include <functional>

namespace {

// These overloads let GiftsFrom read the one column that the two tables name differently.
const Ints& ShelfTitlesOf(const DataOpenServerGift& row) { return row.GiftTitle; }
const Ints& ShelfTitlesOf(const DataLimitShopNew& row) { return row.titleNameId; }

template <class Row> std::vector<Rebates::Gift> GiftsFrom(const std::vector<const Row*>& rows)
{
    std::vector<Rebates::Gift> gifts;
    for (const Row* row : rows) {
        // A daily limit goes before one per turn. With 0 a day and 3 a turn the limit is 3 and
        // `daily` stays false; with 0 for both it becomes kNoLimit.
        const int limit = row->dayLimitCount > 0 ? row->dayLimitCount : row->turnLimitCount;
        // The values go in by position, so they must keep the order of Gift's fields.
        gifts.push_back(
            { static_cast<int>(row->id), row->awardList, row->rechargeId, limit > 0 ? limit : Rebates::Gift::kNoLimit,
                row->limitLevel, row->dayLimitCount > 0, row->heroType, row->originPrice, row->disCount,
                row->giftNameId, row->giftItemId, row->giftHeroNameId, ShelfTitlesOf(*row) });
    }
    return gifts;
}

/// Only the first free gift counts, and only one with a limit: another would be news for ever.
bool IsFreeGiftLeft(const Rebates::Gifts& gifts, const std::function<int(int)>& boughtCount)
{
    const auto free = std::ranges::find_if(gifts, [](const Rebates::Gift& gift) { return gift.product < 1; });
    return free != gifts.end() && free->limit != Rebates::Gift::kNoLimit && boughtCount(free->id) < free->limit;
}

// Compares the first rows of two shops, with the id deciding between equal Sort values. Both shops
// need at least one row, which OfferedLimitShops makes sure of before it sorts.
bool SortLimitKey(int a, int b)
{
    const DataLimitShopNew &first = *Rebates::LimitShopRows(a).front(), &second = *Rebates::LimitShopRows(b).front();
    return std::pair(first.Sort, first.id) < std::pair(second.Sort, second.id);
}

}

std::vector<const DataOpenServerGift*> Rebates::OpenServerRows()
{
    return TableOpenServerGift::Instance().GetDataListByGroup(EventData::Instance().openServerGroup);
}

std::vector<const DataLimitShopNew*> Rebates::LimitShopRows(int activityId)
{
    const auto activity = TableMainActivity::Instance().GetData(activityId);
    // An unknown activity asks for group 0.
    return TableLimitShopNew::Instance().GetDataListByGroup(activity ? NumberOr<int>(EditionOf(activity->Group)) : 0);
}

Rebates::Gifts Rebates::GiftsOf(const std::vector<const DataOpenServerGift*>& rows) { return GiftsFrom(rows); }
Rebates::Gifts Rebates::GiftsOf(const std::vector<const DataLimitShopNew*>& rows) { return GiftsFrom(rows); }

bool Rebates::CanOpenServerGetAward()
{
    return IsFreeBoxReady(EEventType::OpenServer) || IsFreeGiftLeft(GiftsOf(OpenServerRows()), [](int id) {
        return EventData::Instance().GetOpenServerBoughtCount(id);
    });
}

std::vector<int> Rebates::OfferedLimitShops()
{
    std::vector<int> activities;
    for (const auto& shop : EventData::Instance().limitShopDic) {
        const auto activity = TableMainActivity::Instance().GetData(shop.key);
        if (activity && activity->unlockLevel <= PlayerLevel::Instance().Level && !LimitShopRows(shop.key).empty()) {
            activities.push_back(shop.key);
        }
    }
    std::ranges::sort(activities, SortLimitKey);
    return activities;
}

bool Rebates::CanLimitShopGetAwardSub(int activity)
{
    return IsFreeGiftLeft(GiftsOf(LimitShopRows(activity)),
        [=](int id) { return EventData::Instance().GetLimitShopBoughtCount(activity, id); });
}
