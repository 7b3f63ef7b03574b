/*
 * Defines the Instance accessors of the Event15 tables. Each one asks Singleton for its own class
 * and passes the reference on, so callers write the table's name and need not mention Singleton.
 * The qualified call matters: a bare Instance() in these bodies would call itself without end.
 */
#include "tables/Event15Tables.h"
#include "core/Manager.h"

TableEvent15_Chest& TableEvent15_Chest::Instance() { return Singleton<TableEvent15_Chest>::Instance(); }

TableEvent15_gift& TableEvent15_gift::Instance() { return Singleton<TableEvent15_gift>::Instance(); }

TableEvent15ShowGift& TableEvent15ShowGift::Instance() { return Singleton<TableEvent15ShowGift>::Instance(); }

TableEvent15_GiftPurchase& TableEvent15_GiftPurchase::Instance()
{
    return Singleton<TableEvent15_GiftPurchase>::Instance();
}

TableEvent15_GiftSuper& TableEvent15_GiftSuper::Instance() { return Singleton<TableEvent15_GiftSuper>::Instance(); }

TableEvent15_Mission& TableEvent15_Mission::Instance() { return Singleton<TableEvent15_Mission>::Instance(); }

TableEvent15_shopshow& TableEvent15_shopshow::Instance() { return Singleton<TableEvent15_shopshow>::Instance(); }
