/*
 * Gives the shop tables their Instance methods. Each hands out the reader that Singleton keeps for
 * that type, so callers share one reader per table. A further table class that declares Instance
 * needs its own definition as well, or code that calls it won't link.
 */
#include "tables/ShopTables.h"
#include "core/Manager.h"

TableLimitShopNew& TableLimitShopNew::Instance() { return Singleton<TableLimitShopNew>::Instance(); }

TableTimeLimit& TableTimeLimit::Instance() { return Singleton<TableTimeLimit>::Instance(); }

TableShopDailyItem& TableShopDailyItem::Instance() { return Singleton<TableShopDailyItem>::Instance(); }

TableShopItem& TableShopItem::Instance() { return Singleton<TableShopItem>::Instance(); }

TableShopExp& TableShopExp::Instance() { return Singleton<TableShopExp>::Instance(); }

TableShopUnlock& TableShopUnlock::Instance() { return Singleton<TableShopUnlock>::Instance(); }

TableShopRandom& TableShopRandom::Instance() { return Singleton<TableShopRandom>::Instance(); }

TableUpgradeShopItem& TableUpgradeShopItem::Instance() { return Singleton<TableUpgradeShopItem>::Instance(); }

TableTimeLimitShop& TableTimeLimitShop::Instance() { return Singleton<TableTimeLimitShop>::Instance(); }
