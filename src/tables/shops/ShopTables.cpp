/*
 * Answers questions about the shop's goods: what a player may buy, what is still locked, and which
 * shop level an amount of experience reaches. The item queries scan the rows of TableShopItem and
 * weigh type and unlock level, some of them also VIP status and ownership, which are read from the
 * player's singletons at the time of the call. Prices in money are scaled in OnReaded, so the
 * queries hand out rows with the final price.
 */
#include "tables/shops/ShopTables.h"
#include "core/Manager.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerVip.h"
#include "settings/GameDefines.h"
#include "util/goods/Costs.h"
#include <limits>

TableLimitShopNew& TableLimitShopNew::Instance() { return Singleton<TableLimitShopNew>::Instance(); }

TableTimeLimit& TableTimeLimit::Instance() { return Singleton<TableTimeLimit>::Instance(); }

TableShopDailyItem& TableShopDailyItem::Instance() { return Singleton<TableShopDailyItem>::Instance(); }

TableShopItem& TableShopItem::Instance() { return Singleton<TableShopItem>::Instance(); }

TableShopExp& TableShopExp::Instance() { return Singleton<TableShopExp>::Instance(); }

TableShopUnlock& TableShopUnlock::Instance() { return Singleton<TableShopUnlock>::Instance(); }

TableShopRandom& TableShopRandom::Instance() { return Singleton<TableShopRandom>::Instance(); }

TableUpgradeShopItem& TableUpgradeShopItem::Instance() { return Singleton<TableUpgradeShopItem>::Instance(); }

TableTimeLimitShop& TableTimeLimitShop::Instance() { return Singleton<TableTimeLimitShop>::Instance(); }

namespace {

constexpr int kAnimal = 2;
constexpr int kBoard = 3;
constexpr int kNeverByLevel = -1; // comes only from elsewhere

bool IsMoney(int priceType) { return priceType == static_cast<int>(EMoneyType::Money); }

/// Type 0 takes animals and boards.
bool IsOfType(const DataShopItem& row, int type)
{
    return type == 0 ? row.type_id == kAnimal || row.type_id == kBoard : row.type_id == type;
}

// Goods of other types never count as owned, whatever their item_id.
bool IsOwned(const DataShopItem& row)
{
    const PlayerUnits& player = PlayerUnits::Instance();
    return (row.type_id == kAnimal && player.GetActorIsUnlock(row.item_id))
        || (row.type_id == kBoard && player.GetBoardIsUnlock(row.item_id));
}

}

void DataShopItem::OnReaded()
{
    // Prices in other currencies stay as the table gives them.
    if (IsMoney(pricetype)) {
        price *= GameDefines::MONEY_RATE;
    }
}

void DataShopRandom::OnReaded()
{
    if (IsMoney(priceType)) {
        price *= GameDefines::MONEY_RATE;
    }
}

Maybe<const DataLimitShopNew> TableLimitShopNew::GetDataByGroup(int group) const
{
    // The first row stands for the whole group. An unknown group gives null.
    const auto goods = _shopDic.Find(group);
    return goods ? goods->front() : nullptr;
}

Maybe<const DataShopItem> TableShopItem::GetDataBuyTypeAndID(int type, int id) const
{
    return First([=](const DataShopItem& row) { return row.type_id == type && row.item_id == id; });
}

// Takes the id first, while GetDataBuyTypeAndID takes the type first. Both are ints, so the
// compiler won't notice a swap.
int TableShopItem::GetShopIDByItemID(int id, int type) const
{
    const auto row = GetDataBuyTypeAndID(type, id);
    return row ? static_cast<int>(row->id) : 0;
}

std::vector<const DataShopItem*> TableShopItem::GetShopItemsByType(int nType) const
{
    return Where([=](const DataShopItem& row) { return row.type_id == nType || (nType == 4 && row.type_id == 5); });
}

std::vector<const DataShopItem*> TableShopItem::GetShopItemsByGrade(int nLevel, int type) const
{
    const bool isVip = PlayerVip::Instance().IsVip();
    return Where([=](const DataShopItem& row) {
        // VIP lifts the level test but not kNeverByLevel. At level 5 a row with unlock_level 10 is
        // on sale for VIP players only, and a row with -1 is listed only once it is owned.
        const bool isOnSale = row.unlock_level != kNeverByLevel && (isVip || nLevel >= row.unlock_level);
        return IsOfType(row, type) && (isOnSale || IsOwned(row));
    });
}

std::vector<const DataShopItem*> TableShopItem::GetShopItemsUnable(int nLevel, int type) const
{
    // For VIP players no level is too low, so nothing is waiting to be unlocked.
    if (PlayerVip::Instance().IsVip()) {
        return {};
    }
    return Where([=](const DataShopItem& row) {
        // Testing for 0 or more leaves out kNeverByLevel. At level 5 a row for level 5 is already
        // on sale, and one for level 6 is listed here unless owned.
        return IsOfType(row, type) && row.unlock_level >= 0 && nLevel < row.unlock_level && !IsOwned(row);
    });
}

std::vector<const DataShopItem*> TableShopItem::GetCertainShopItemsByShopLevel(int nLevel) const
{
    return Where([=](const DataShopItem& row) { return IsOfType(row, 0) && row.unlock_level == nLevel; });
}

int TableShopItem::GetClosestUnlockLevel(int nLevel) const
{
    // Starts at the highest number so that any match is lower. With unlock levels 3, 7 and 9,
    // level 3 gives 7.
    int closest = std::numeric_limits<int>::max();
    for (const DataShopItem& row : Values()) {
        if (IsOfType(row, 0) && row.unlock_level > nLevel) {
            closest = std::min(closest, row.unlock_level);
        }
    }
    return closest;
}

int TableShopExp::GetCurrentShopLevel(int exp) const
{
    // The first row above exp wins, so keys must run from 1 without gaps and upgrade_exp must rise
    // with them. With 100 and 300 in the first two rows, exp 99 gives the first row's level and
    // exp 100 the second's.
    for (uint32_t key = 1; key <= Count(); ++key) {
        if (const auto row = GetData(key); row && row->upgrade_exp > exp) {
            return row->level;
        }
    }
    return 0;
}
