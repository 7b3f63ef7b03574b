/*
 * Splits a number of seconds into days, hours, minutes and seconds by whole division and joins the
 * parts with colons or with the words of the current language. The small helpers at the top take
 * the parts, and many of the longer forms are put together from shorter ones. Negative durations
 * are shown as zero, as an empty text or, for times gone by, as the newest step. The forms differ
 * in whether a full day or hour already moves to the larger unit, so check the comparison before
 * swapping one for another. Dates are handled at the end.
 */
#include "util/text/TimeText.h"

#include "settings/GameConfige.h"
#include "util/text/Language.h"

#include <algorithm>

namespace {

constexpr int kMinute = 60;
constexpr int kHour = 60 * kMinute;
constexpr int kDay = 24 * kHour;

// the words for units, and the caption before a rest
std::string Days() { return Util::GetLanguageStr(20161); }
std::string Hours() { return Util::GetLanguageStr(10213); }
std::string Minutes() { return Util::GetLanguageStr(10214); }
std::string Seconds() { return Util::GetLanguageStr(10215); }
std::string Left() { return Util::GetLanguageStr(10212); }
/// Chinese writes the hour short with the second character of its word; "h" has only one.
std::string ShortHours()
{
    // Each language but English takes the second branch.
    return GameConfige::languageType == LanguageType::ENGLISH ? Hours() : Text::Utf16Substring(Hours(), 1, 1);
}

// At least two digits: 3 gives "03", while 1623 stays whole.
std::string Two(int number) { return Format("{0:00}", number); }
std::string Spaced(int number) { return (number < 10 ? " " : "") + ToText(number); }

// 97389 seconds are 27:03:09; without the full day 10989 are left, which is 3 hours.
int HoursOfDay(int seconds) { return seconds % kDay / kHour; }
int MinutesOfHour(int seconds) { return seconds % kHour / kMinute; }

/// The hours may go beyond a day.
std::string Clock(int seconds)
{
    // Callers rule out negative seconds first, since each part would keep the sign.
    return Two(seconds / kHour) + ":" + Two(MinutesOfHour(seconds)) + ":" + Two(seconds % kMinute);
}

std::string DaysAndHours(int seconds) { return Two(seconds / kDay) + Days() + Two(HoursOfDay(seconds)) + Hours(); }

std::string MinutesAndSeconds(int seconds)
{
    return ToText(seconds / kMinute) + Minutes() + ToText(seconds % kMinute) + Seconds();
}

}

namespace Util {

std::string GetTime(int seconds) { return Clock(std::max(seconds, 0)); }
std::string GetTime02Plus(int seconds) { return GetTime(seconds); }

std::string GetTime01(int seconds)
{
    // Only the rest of the day goes to the clock, so its hours stay below 24. Negative values take
    // the first branch, where they become 0.
    return seconds < kDay ? GetTime(seconds) : ToText(seconds / kDay) + Days() + Clock(seconds % kDay);
}

std::string GetTime02(int seconds)
{
    seconds = std::max(seconds, 0);
    // The minutes run on past an hour: 97389 gives 1623:09.
    return Two(seconds / kMinute) + ":" + Two(seconds % kMinute);
}

std::string GetTime03(int seconds)
{
    // The check is needed here too: the shorter form gives nothing below 1, but minutes and
    // seconds would still follow.
    return seconds < 1
        ? ""
        : GetTime03Simple(seconds) + Two(MinutesOfHour(seconds)) + Minutes() + Two(seconds % kMinute) + Seconds();
}

std::string GetTime03Simple(int seconds) { return seconds < 1 ? "" : Left() + DaysAndHours(seconds); }

std::string GetTime03Simple02(int seconds)
{
    seconds = std::max(seconds, 0);
    return DaysAndHours(seconds) + Two(MinutesOfHour(seconds)) + Minutes();
}

std::string GetTime03Simple03(int seconds)
{
    seconds = std::max(seconds, 0);
    // Shows the two largest units: exactly 86400 is one day and 00 hours, 86399 is 23 hours and 59
    // minutes.
    if (seconds >= kDay) {
        return DaysAndHours(seconds);
    }
    return seconds >= kHour ? Two(seconds / kHour) + Hours() + Two(MinutesOfHour(seconds)) + Minutes()
                            : Two(seconds / kMinute) + Minutes() + Two(seconds % kMinute) + Seconds();
}

std::string GetTime03Simple04(int seconds) { return seconds < 1 ? "" : DaysAndHours(seconds); }

std::string GetTime03Plus03(int seconds)
{
    seconds = std::max(seconds, 0);
    // 172799 still reads 47 hours, 59 minutes and 59 seconds; one second more gives " 2" days and
    // "00" hours.
    if (seconds >= 2 * kDay) {
        return Spaced(seconds / kDay) + Days() + Two(HoursOfDay(seconds)) + Hours();
    }
    return Two(seconds / kHour) + Hours() + Two(MinutesOfHour(seconds)) + Minutes() + Two(seconds % kMinute)
        + Seconds();
}

std::string GetTime03Plus04(int seconds)
{
    constexpr int kTimeLeft = 3306502, kInDays = 3306503;
    // Below this limit the clock's hours fit in two digits, up to 99:59:59. 360000 seconds are
    // shown as " 4" days, rounded down.
    return seconds >= 100 * kHour ? Format(GetLanguageStr(kInDays), Spaced(seconds / kDay))
                                  : Format(GetLanguageStr(kTimeLeft), GetTime(seconds));
}

std::string GetTime04(int seconds)
{
    constexpr int kJustNow = 10216;
    constexpr int kMinutesAgo = 10217;
    constexpr int kHoursAgo = 10218;
    constexpr int kDaysAgo = 10219;
    // Negative values also count as just now. The later steps round down: 3599 seconds are 59
    // minutes ago.
    if (seconds < kMinute) {
        return GetLanguageStr(kJustNow);
    }
    if (seconds < kHour) {
        return Format(GetLanguageStr(kMinutesAgo), seconds / kMinute);
    }
    return seconds < kDay ? Format(GetLanguageStr(kHoursAgo), seconds / kHour)
                          : Format(GetLanguageStr(kDaysAgo), seconds / kDay);
}

std::string GetTime04_Simple(int seconds)
{
    constexpr int kLongAgo = 20547;
    // 691199 seconds still read as 7 days ago.
    return seconds >= 8 * kDay ? GetLanguageStr(kLongAgo) : GetTime04(seconds);
}

std::string GetTime05(int seconds)
{
    seconds = std::max(seconds, 0);
    // From an hour on the seconds are dropped: 97389 shows 27 hours and 3 minutes, 189 shows 3
    // minutes and 9 seconds.
    return seconds >= kHour ? GetTime05Simple01(seconds) : MinutesAndSeconds(seconds);
}

std::string GetTime05Simple01(int seconds)
{
    seconds = std::max(seconds, 0);
    return ToText(seconds / kHour) + Hours() + ToText(MinutesOfHour(seconds)) + Minutes();
}

std::string GetTime06(int seconds)
{
    // Clamped again, because the call before it clamps only its own copy.
    return GetTime05Simple01(seconds) + ToText(std::max(seconds, 0) % kMinute) + Seconds();
}

// The caption stands even before zero minutes and seconds, unlike GetTime03, which is then empty.
std::string GetTime07(int seconds) { return Left() + GetTime07Simple01(seconds); }

std::string GetTime07Simple01(int seconds)
{
    seconds = std::max(seconds, 0);
    // Exactly one day stays 24 hours and 0 minutes; a day is named from 86401 on.
    if (seconds > kDay) {
        return ToText(seconds / kDay) + Days() + ToText(HoursOfDay(seconds)) + ShortHours();
    }
    return seconds >= kHour ? ToText(seconds / kHour) + ShortHours() + ToText(MinutesOfHour(seconds)) + Minutes()
                            : MinutesAndSeconds(seconds);
}

std::string GetTime07Simple(int seconds)
{
    return seconds <= kDay ? GetTime(seconds) : ToText(seconds / kDay) + Days();
}

std::string GetTime07Simple02(int seconds)
{
    seconds = std::max(seconds, 0);
    if (seconds > kDay) {
        return ToText(seconds / kDay) + Days();
    }
    // Exactly an hour reads as 60 minutes.
    return seconds > kHour ? ToText(seconds / kHour) + ShortHours() : ToText(seconds / kMinute) + Minutes();
}

std::string GetTime07Simple03(int seconds)
{
    constexpr int kDayWord = 20535;
    constexpr int kHourWord = 20465;
    constexpr int kMinuteWord = 20466;
    constexpr int kSecondWord = 20467;
    seconds = std::max(seconds, 0);
    // A unit is used only beyond its full length: 60 is still 60 seconds, 61 is 1 minute.
    const auto [number, word] = seconds > kDay ? std::pair(seconds / kDay, kDayWord)
        : seconds > kHour                      ? std::pair(seconds / kHour, kHourWord)
        : seconds > kMinute                    ? std::pair(seconds / kMinute, kMinuteWord)
                                               : std::pair(seconds, kSecondWord);
    return Text::Replace(ToText(number) + GetLanguageStr(word), "{0}", ""); // the words have a place for the number
}

std::string GetTime08(int seconds)
{
    if (seconds < 1) {
        return "0" + Minutes();
    }
    // Adding 1 after the division counts the unit that has begun: 59 seconds give 1 minute, 3601
    // give 2 hours.
    return seconds <= kHour ? ToText(seconds / kMinute + 1) + Minutes() : ToText(seconds / kHour + 1) + Hours();
}

std::string GetTimestr(TimeSpan span) { return GetTimestr(ToInt(span.TotalSeconds())); }

std::string GetTimestr(int seconds)
{
    if (seconds <= 0) {
        return "";
    }
    // Exactly 48 hours is still 48:00:00; one second more gives " 2" days.
    return seconds <= 2 * kDay ? GetTime(seconds) : Spaced(seconds / kDay) + Days();
}

std::string GetDateTime(DateTime time)
{
    constexpr int kInWords = 3200048;
    return Format(GetLanguageStr(kInWords), time.Year(), time.Month(), time.Day(), Two(time.Hour()), Two(time.Minute()),
        Two(time.Second()));
}

std::string GetDateTime(int digits)
{
    const std::string text = ToText(digits);
    constexpr size_t kDigits = 8; // yyyyMMdd
    DateTime time;
    // 20200102 is parsed as "2020-01-02". The length must be tested first, as substr throws when
    // it starts past the end.
    const bool isDate = text.size() == kDigits
        && DateTime::TryParse(text.substr(0, 4) + "-" + text.substr(4, 2) + "-" + text.substr(6), time);
    return isDate ? GetDateTime(time) : "";
}

// The argument's type chooses the overload: an int is a duration, an int64_t a date in ticks.
std::string GetTime03(int64_t ticks) { return DateTime(ticks).ToString(); }

}
