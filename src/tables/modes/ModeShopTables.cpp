/*
 * Gives the shop tables their shared instances and holds the lookups that need more than a row id.
 * The achievement shop is searched by icon and merged with a list of purchases. The candy shop
 * follows a row to its item and then asks the player's profile, so that answer depends on the
 * player as well as on the table.
 */
#include "tables/modes/ModeShopTables.h"
#include "core/Manager.h"
#include "core/player/PlayerProfile.h"
#include "tables/room/ItemTables.h"

TableAchieveShop& TableAchieveShop::Instance() { return Singleton<TableAchieveShop>::Instance(); }

TableCandyShop& TableCandyShop::Instance() { return Singleton<TableCandyShop>::Instance(); }

TableEventFestivalShop& TableEventFestivalShop::Instance() { return Singleton<TableEventFestivalShop>::Instance(); }

TableTreasureShop& TableTreasureShop::Instance() { return Singleton<TableTreasureShop>::Instance(); }

TableGVGShop& TableGVGShop::Instance() { return Singleton<TableGVGShop>::Instance(); }

TableWeaponShop& TableWeaponShop::Instance() { return Singleton<TableWeaponShop>::Instance(); }

TablePetsShopItem& TablePetsShopItem::Instance() { return Singleton<TablePetsShopItem>::Instance(); }

TableRankShop& TableRankShop::Instance() { return Singleton<TableRankShop>::Instance(); }

TableBadgeShop& TableBadgeShop::Instance() { return Singleton<TableBadgeShop>::Instance(); }

TableTestShop& TableTestShop::Instance() { return Singleton<TableTestShop>::Instance(); }

TableGuildShop& TableGuildShop::Instance() { return Singleton<TableGuildShop>::Instance(); }

int TableAchieveShop::GetDataIdByIcon(std::string_view icon) const
{
    // Stops at the first row whose icon matches exactly, so of two rows with the same icon the
    // earlier one counts.
    const auto row = First([=](const DataAchieveShop& decoration) { return decoration.icon == icon; });
    // 0 stands for no match, so callers have to test for it before they use the result as an id.
    return row ? static_cast<int>(row->id) : 0;
}

Ints TableAchieveShop::OwnedWith(const Ints& bought) const
{
    Ints owned;
    // Rows with an unlockLevel below 1 need no purchase and come first, in table order.
    for (const DataAchieveShop& row : Values()) {
        if (row.unlockLevel < 1) {
            owned.push_back(static_cast<int>(row.id));
        }
    }
    // Purchases are appended without a check for duplicates: if row 3 is free and bought is {3,
    // 7}, the result is {3, 3, 7}.
    std::ranges::copy(bought, std::back_inserter(owned));
    return owned;
}

bool TableCandyShop::HasHeadFrame(int id) const
{
    const auto row = GetData(id);
    // A missing row skips the item lookup, and a missing item ends in false below, so an unknown
    // id is answered with false.
    const auto item = row ? TableItem::Instance()[row->item_id] : nullptr;
    return item && PlayerProfile::Instance().PlayerHasHeadFrame(item->itemId);
}
