/*
 * Hands out the readers of four sign-in tables and answers the two look-ups on the monthly
 * calendar: the row of one day, or the days of a month that carry a total reward.
 */
#include "tables/events/SigninTables.h"
#include "core/Manager.h"

TableCumulativeSignin& TableCumulativeSignin::Instance() { return Singleton<TableCumulativeSignin>::Instance(); }

TableSignInAward& TableSignInAward::Instance() { return Singleton<TableSignInAward>::Instance(); }

TableSignin& TableSignin::Instance() { return Singleton<TableSignin>::Instance(); }

TableSupperSignin& TableSupperSignin::Instance() { return Singleton<TableSupperSignin>::Instance(); }

const DataSignInAward& TableSignInAward::GetDataByMonthAndDay(uint32_t month, uint32_t day) const
{
    // Static because the method returns a reference: the fallback row must outlive the call. All
    // misses share it.
    static const DataSignInAward none;
    const auto row = First([=](const DataSignInAward& data) { return data.month == month && data.day == day; });
    return row ? *row : none;
}

std::vector<const DataSignInAward*> TableSignInAward::GetTotalAwardListByMonth(uint32_t month) const
{
    return Where([=](const DataSignInAward& row) {
        // The emptiness test must come before [0]. Both an empty list and one whose first entry is
        // empty count as no total reward.
        return row.month == month && !row.totalSignAward.empty() && !row.totalSignAward[0].empty();
    });
}
