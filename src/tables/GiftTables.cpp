/*
 * Defines the accessors of the gift tables. Every body does the same: it names its own class as
 * the type argument of Singleton and returns the resulting reference. The argument and the return
 * type must agree, and the compiler rejects a copied line in which just one of them was changed to
 * an unrelated table. Nothing is loaded or checked in these bodies themselves.
 */
#include "tables/GiftTables.h"
#include "core/Manager.h"

TableSaleGiftBag& TableSaleGiftBag::Instance() { return Singleton<TableSaleGiftBag>::Instance(); }

TableTrialWeekGift& TableTrialWeekGift::Instance() { return Singleton<TableTrialWeekGift>::Instance(); }

TableOpenServerGift& TableOpenServerGift::Instance() { return Singleton<TableOpenServerGift>::Instance(); }

TableGift& TableGift::Instance() { return Singleton<TableGift>::Instance(); }

TableGroupGift& TableGroupGift::Instance() { return Singleton<TableGroupGift>::Instance(); }

TableHeroStarGift& TableHeroStarGift::Instance() { return Singleton<TableHeroStarGift>::Instance(); }

TablePropgift& TablePropgift::Instance() { return Singleton<TablePropgift>::Instance(); }

TableSelectableGift& TableSelectableGift::Instance() { return Singleton<TableSelectableGift>::Instance(); }

TablePopGiftItem& TablePopGiftItem::Instance() { return Singleton<TablePopGiftItem>::Instance(); }

TableStaticGift& TableStaticGift::Instance() { return Singleton<TableStaticGift>::Instance(); }

TableSuperGift& TableSuperGift::Instance() { return Singleton<TableSuperGift>::Instance(); }
