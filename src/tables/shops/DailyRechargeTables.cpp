/*
 * Supplies the shared instances of the recharge, rebate and discount tables, and holds the two
 * lookups that are more than a plain filter. GetByDay sorts a day's discounts into two places, and
 * GetEventRestTime asks the event calendar in TableMainActivity.
 */
#include "tables/shops/DailyRechargeTables.h"
#include "core/Manager.h"
#include "tables/events/CalendarTables.h"

TableEvent04_MonthCard& TableEvent04_MonthCard::Instance() { return Singleton<TableEvent04_MonthCard>::Instance(); }

TableEvent11_DailyFirstRecharge& TableEvent11_DailyFirstRecharge::Instance()
{
    return Singleton<TableEvent11_DailyFirstRecharge>::Instance();
}

TableDailyRecharge& TableDailyRecharge::Instance() { return Singleton<TableDailyRecharge>::Instance(); }

TableEvent11_DailyRechargeTableNew& TableEvent11_DailyRechargeTableNew::Instance()
{
    return Singleton<TableEvent11_DailyRechargeTableNew>::Instance();
}

TableKaiFuLeiChong& TableKaiFuLeiChong::Instance() { return Singleton<TableKaiFuLeiChong>::Instance(); }

TableEventAddUp& TableEventAddUp::Instance() { return Singleton<TableEventAddUp>::Instance(); }

TableDailyDiscount& TableDailyDiscount::Instance() { return Singleton<TableDailyDiscount>::Instance(); }

TableRmbDiamondReback& TableRmbDiamondReback::Instance() { return Singleton<TableRmbDiamondReback>::Instance(); }

TableMeiRiChongZhi& TableMeiRiChongZhi::Instance() { return Singleton<TableMeiRiChongZhi>::Instance(); }

TableTianTianFanLi& TableTianTianFanLi::Instance() { return Singleton<TableTianTianFanLi>::Instance(); }

std::array<Maybe<const DataDailyDiscount>, 2> TableDailyDiscount::GetByDay(int day) const
{
    std::array<Maybe<const DataDailyDiscount>, 2> offers;
    for (const DataDailyDiscount& row : Values()) {
        if (row.day == day) {
            // Place 0 takes vip_level 0, place 1 takes 1 and above. With rows of levels 0, 2 and 5
            // for one day, in that order, the result is the rows with 0 and 5.
            offers[row.vip_level > 0 ? 1 : 0] = row; // the last one counts
        }
    }
    // A place for which the day has no row was never assigned, so callers have to test both.
    return offers;
}

int TableMeiRiChongZhi::GetEventRestTime()
{
    return TableMainActivity::Instance().GetRestTime_Sec(EEventType::MeiRiChongZhi);
}
