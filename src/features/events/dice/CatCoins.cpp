/*
 * Reads a shop row's price along with the player's holding of that coin, and finds his record for
 * the row. It only reads the player's state.
 */
#include "features/events/dice/CatCoins.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "tables/room/ItemTables.h"
#include "tables/stages/ForestTables.h"

CatCoins::Price CatCoins::PriceOf(const DataEvent17_ForestStore& row)
{
    if (row.Cost.size() < 2) {
        return {};
    }
    const PlayerBag& player = PlayerBag::Instance();
    // The item's type, not its id, decides which purse is read. An item missing from the table
    // gets type 0, and owned stays 0.
    const auto item = TableItem::Instance()[static_cast<uint32_t>(row.Cost[0])];
    Price price { .item = row.Cost[0], .type = item ? item->itemtype : 0, .count = row.Cost[1] };
    if (price.type == kGold) {
        price.owned = player.GoldCatCoin();
    } else if (price.type == kSilver) {
        price.owned = player.SilverCatCoin();
    } else if (price.type == kCopper) {
        price.owned = player.CopperCatCoin();
    }
    return price;
}

Maybe<const PlayerEvents::LimitData> CatCoins::RecordOf(const DataEvent17_ForestStore& row, int eventType)
{
    const PlayerEvents& player = PlayerEvents::Instance();
    // All three lists are searched, so callers needn't know which coin a row takes. Id and TypeId
    // must both match, and the first match is returned.
    for (const auto* records : { &player.GoldCatCoinList, &player.SilverCatCoinList, &player.CopperCatCoinList }) {
        for (const Ptr<PlayerEvents::LimitData>& record : *records) {
            if (record->TypeId == eventType && record->Id == static_cast<int>(row.Id)) {
                return &*record;
            }
        }
    }
    return nullptr;
}
