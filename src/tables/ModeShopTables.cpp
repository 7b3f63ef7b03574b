/*
 * Defines the accessors of the shop tables, one class for each shop. Every Instance forwards to
 * Singleton with its own type, so the shops keep their rows apart and an id has meaning only
 * together with its table. A new shop table needs the same pair: a declaration in the header and a
 * forwarding body here, without which callers fail to link.
 */
#include "tables/ModeShopTables.h"
#include "core/Manager.h"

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
