/*
 * Defines the accessors of the help tables and the two lookups that do more than fetch a row.
 * GetUIIntro turns a screen's number into formatted text, and GetNoticeList picks the notices
 * whose period holds a given time, using ToDate to read their dates.
 */
#include "tables/HelpTables.h"
#include "core/Manager.h"
#include "util/text/Language.h"

TableHow& TableHow::Instance() { return Singleton<TableHow>::Instance(); }

TableIntro& TableIntro::Instance() { return Singleton<TableIntro>::Instance(); }

TableJumpUIConfig& TableJumpUIConfig::Instance() { return Singleton<TableJumpUIConfig>::Instance(); }

TableLevelintro& TableLevelintro::Instance() { return Singleton<TableLevelintro>::Instance(); }

TableResourceUpdateNotice& TableResourceUpdateNotice::Instance()
{
    return Singleton<TableResourceUpdateNotice>::Instance();
}

TableTips& TableTips::Instance() { return Singleton<TableTips>::Instance(); }

std::string TableIntro::GetUIIntro(int eUIType) const
{
    // Without a row the text is empty but the colour tags stay, so the result is "[000000][-]" and
    // not an empty string.
    const auto row = GetData(static_cast<uint32_t>(eUIType));
    return Format("[000000]{0}[-]", row ? Util::GetLanguageStr(row->des_id) : std::string());
}

namespace {

/// Year, month, day, and perhaps hour and minute; without an hour the day begins with its refresh.
DateTime ToDate(const Ints& parts)
{
    constexpr int kRefreshHour = 5;
    if (parts.size() < 3) {
        return {};
    }
    // Three numbers such as 2024, 3, 1 give 05:00 on that day; with 8 and 30 added they give
    // 08:30.
    const int hour = parts.size() == 3 ? kRefreshHour : parts.size() <= 5 ? parts[3] : 0;
    const int minute = parts.size() == 5 ? parts[4] : 0;
    return DateTime(parts[0], parts[1], parts[2]).AddHours(hour).AddMinutes(minute);
}

}

std::vector<const DataResourceUpdateNotice*> TableResourceUpdateNotice::GetNoticeList(DateTime curTime) const
{
    // The begin counts and the end does not, so notices that follow each other do not overlap. An
    // end of 2024, 3, 8 stops the notice at 05:00 that day.
    return Where(
        [=](const DataResourceUpdateNotice& row) { return ToDate(row.Begin) <= curTime && curTime < ToDate(row.End); });
}
