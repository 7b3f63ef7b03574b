/*
 * Defines the Instance() accessors of the wish tables. Each returns the object that Singleton
 * holds for exactly that type, so a table added here needs its own type as the template argument;
 * naming a different one wouldn't convert to the return type.
 */
#include "tables/WishTables.h"
#include "core/Manager.h"

TableWishDaily& TableWishDaily::Instance() { return Singleton<TableWishDaily>::Instance(); }

TableWishGift& TableWishGift::Instance() { return Singleton<TableWishGift>::Instance(); }

TableWishMission& TableWishMission::Instance() { return Singleton<TableWishMission>::Instance(); }

TableWishProcess& TableWishProcess::Instance() { return Singleton<TableWishProcess>::Instance(); }

TableWishShop& TableWishShop::Instance() { return Singleton<TableWishShop>::Instance(); }

TableWish& TableWish::Instance() { return Singleton<TableWish>::Instance(); }

TableWishTaskProcess& TableWishTaskProcess::Instance() { return Singleton<TableWishTaskProcess>::Instance(); }

TableWishTask& TableWishTask::Instance() { return Singleton<TableWishTask>::Instance(); }
