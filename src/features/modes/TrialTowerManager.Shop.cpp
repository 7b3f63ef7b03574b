/*
 * Looks for free goods in the tower's shop, in one tab or across them.
 */
#include "features/modes/TrialTowerManager.h"

#include "tables/modes/TrialTables.h"

#include <algorithm>

bool TrialTowerManager::CanFreeGetShop(int type)
{
    return std::ranges::any_of(TableTrialShop::Instance().Values(), [&](const DataTrialShop& row) {
        const auto bought = shopInfoList.Find(static_cast<int>(row.id));
        // A first limit below 1 lifts the cap, so no record is needed; otherwise a row missing
        // from shopInfoList doesn't count.
        return row.type == type && row.priceArr.at(1) < 1
            && (row.limitArr.at(0) < 1 || (bought && *bought < row.limitArr.at(1)));
    });
}

bool TrialTowerManager::CanShowShopRedPoint()
{
    return std::ranges::any_of(
        TableTrialShop::Instance().shopTypeDic(), [this](const auto& tab) { return CanFreeGetShop(tab.key); });
}
