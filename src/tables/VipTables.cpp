/*
 * Defines the Instance() accessors of the VIP and player benefit tables, each of which forwards to
 * the Singleton of its own type, so callers need just the table header.
 */
#include "tables/VipTables.h"
#include "core/Manager.h"

TablePlayerBenefits& TablePlayerBenefits::Instance() { return Singleton<TablePlayerBenefits>::Instance(); }

TableVIPShop& TableVIPShop::Instance() { return Singleton<TableVIPShop>::Instance(); }

TableVIPShopTableBananaRate& TableVIPShopTableBananaRate::Instance()
{
    return Singleton<TableVIPShopTableBananaRate>::Instance();
}

TableVIP& TableVIP::Instance() { return Singleton<TableVIP>::Instance(); }

TableVIPNew& TableVIPNew::Instance() { return Singleton<TableVIPNew>::Instance(); }
