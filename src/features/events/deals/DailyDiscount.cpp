/*
 * Works out the day of the sale, what the player has bought, what the crowd seems to have left and
 * whether there is news. HasNews takes the day from CurrentDay and lets in goods of that day and
 * earlier ones.
 */
#include "features/events/deals/DailyDiscount.h"

#include "base/Numbers.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerWallet.h"
#include "tables/events/CalendarTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "util/Time.h"
#include "util/Witness.h"

int DailyDiscount::CurrentDay()
{
    // Measuring to the end of the game day makes days count from 1: a start equal to GameDay()
    // gives 1, and one a day earlier gives 2.
    const DateTime dayEnd = Util::GameDay().AddDays(1);
    const DateTime start = TableMainActivity::Instance().GetCurEventStartTime(EEventType::DailyDiscount);
    return std::max(ToInt((dayEnd - start).TotalDays()), 1);
}

int DailyDiscount::Bought(const DataDailyDiscount& good)
{
    const PlayerPurchases& me = PlayerPurchases::Instance();
    return (good.vip_level > 0 ? me.DailyDiscountVipCount : me.DailyDiscountNormalCount).Get(good.day);
}

bool DailyDiscount::IsSoldOut(const DataDailyDiscount& good) { return Bought(good) >= good.daily_count; }

int DailyDiscount::GetPersonCount(const DataDailyDiscount& good, double minutes)
{
    constexpr int kAlwaysLeft = 5;
    double start = 0;
    float rate = 1;
    // A segment holds the share left at its end and its length in minutes; the share falls in a
    // straight line between ends. With a limit of 100 and a first segment of { 0.5, 60 }, minute
    // 30 gives 1 - 30 / 60 * 0.5 = 0.75, so 75 are left. Past the last segment, 5 remain.
    for (const auto& segment : good.rate_rand) {
        if (segment.size() < 2 || segment[1] <= 0) {
            continue;
        }
        if (minutes < start + segment[1]) {
            const auto share = static_cast<float>(rate - (minutes - start) / segment[1] * (rate - segment[0]));
            return std::max(ToInt(share * static_cast<float>(good.limit_count)), kAlwaysLeft);
        }
        start += segment[1];
        rate = segment[0];
    }
    return kAlwaysLeft;
}

bool DailyDiscount::HasNews() const
{
    if (DailyDiscountOpened || !TableMainActivity::Instance().GetCurData(EEventType::DailyDiscount)) {
        return false;
    }
    return Witness::Any(TableDailyDiscount::Instance().Values(), [today = CurrentDay()](const DataDailyDiscount& good) {
        return good.day <= today && !IsSoldOut(good) && PlayerWallet::Instance().RmbDiamond >= good.price;
    });
}
