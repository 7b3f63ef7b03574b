/*
 * Reads, writes and prunes the records that count a player's purchases per shop row. GetDictionary
 * and GetString convert them from and to text, while Check compares each last purchase with the
 * start of the current day, week or month and drops what no longer counts.
 */
#include "features/shops/stores/LimitShopItemAdapter.h"

#include "util/Time.h"
#include "util/text/ServerText.h"

namespace {

/// Game days begin at 05:00.
DateTime PeriodStart(DateTime time, int period)
{
    const DateTime day = Util::GetLogicRefreshTime(time).Date();
    switch (period) {
    case LimitPeriod::Day:
        return day;
    case LimitPeriod::Week:
        return LimitShopItemAdapter::GetMonday(day);
    case LimitPeriod::Month:
        return day.AddDays(1 - day.Day());
    default:
        return {};
    }
}

}

LimitShopItemAdapter::Records LimitShopItemAdapter::GetDictionary(std::string_view list)
{
    Records records;
    for (const auto& entry : ServerText::LongEntries(list, 3)) {
        // The ticks are checked before a DateTime is made from them, and an entry for row 0 is
        // skipped.
        if (entry[0] != 0 && entry[1] >= 0 && entry[1] <= DateTime::Max().Ticks()) {
            const auto record = MakePtr<LimitShopItemAdapter>();
            *record = { static_cast<int>(entry[0]), DateTime(entry[1]), static_cast<int>(entry[2]) };
            records.Set(record->TableID, record);
        }
    }
    return records;
}

std::string LimitShopItemAdapter::GetString(const Records& dic)
{
    std::vector<std::string> entries;
    for (const auto& [id, record] : dic) {
        entries.push_back(Format("{0},{1},{2}", id, record->LastPurchaseTime.Ticks(), record->Count));
    }
    return Text::Join(entries, ";");
}

void LimitShopItemAdapter::Check(Records& dic, const Dict<int, int>& timeType)
{
    constexpr int kHourOfNewDay = 5;
    const DateTime now = Util::GetCurrentDateTime();
    // The loop walks a copy, since Remove changes dic itself.
    for (const auto& [id, record] : Records(dic)) {
        const int period = timeType.Get(id);
        const bool recurs = period >= LimitPeriod::Day && period <= LimitPeriod::Month;
        // PeriodStart gives a bare date, hence the added hours; a purchase at exactly 05:00 counts
        // for the new period.
        if (!timeType.Contains(id)
            || (recurs && record->LastPurchaseTime < PeriodStart(now, period).AddHours(kHourOfNewDay))) {
            dic.Remove(id);
        }
    }
}

DateTime LimitShopItemAdapter::GetMonday(DateTime date)
{
    constexpr int kWeek = 7;
    // Sunday is 0, so it goes back (0 + 6) % 7 = 6 days; Wednesday goes back 2 and Monday none.
    return date.AddDays(-((static_cast<int>(date.DayOfWeek()) + kWeek - 1) % kWeek));
}
