/*
 * Calendar arithmetic on one number, the ticks since 0001-01-01. Whole days go through
 * std::chrono's calendar types to get year, month and day, while the time of day is the remainder
 * of a division by kDay. Results are built through the DateTime constructors, which clamp them, so
 * ticks are never negative and plain division rounds down. The current time and the local offset
 * come from the system unless SetUtcClock or SetLocalOffsetMinutes has put a replacement into the
 * state shared here.
 */
#include "base/DateTime.h"

#include "base/Numbers.h"
#include "base/Text.h"

#include <charconv>
#include <chrono>
#include <climits>
#include <cmath>
#include <ctime>

namespace {

constexpr int64_t kSecond = TimeSpan::kTicksPerSecond;
constexpr int64_t kDay = 86400 * kSecond;
constexpr int64_t kUnixDay = 719162; // days from 0001-01-01 to 1970-01-01

// A static inside the function exists from the first call on, so the clock can be set or read even
// while other statics are being initialised.
std::function<DateTime()>& UtcClock()
{
    static std::function<DateTime()> clock;
    return clock;
}

// INT_MIN means that no offset is set and the machine's zone applies; 0 couldn't serve, as it is a
// valid offset.
int fixedOffsetMinutes = INT_MIN;

std::chrono::year_month_day Calendar(int64_t ticks)
{
    return std::chrono::sys_days(std::chrono::days(ticks / kDay - kUnixDay));
}

// The inverse of Calendar for midnight: 1970-01-01 is day 0 for chrono, so it becomes 719162 *
// kDay.
int64_t TicksOf(std::chrono::year_month_day date)
{
    return (std::chrono::sys_days(date).time_since_epoch().count() + kUnixDay) * kDay;
}

/// What local clocks are ahead of UTC at the moment `utc`.
TimeSpan LocalOffset(DateTime utc)
{
    if (fixedOffsetMinutes != INT_MIN) {
        return TimeSpan(fixedOffsetMinutes * 60 * kSecond);
    }
    const std::time_t seconds = utc.UnixSeconds();
    std::tm parts {};
    // tm_gmtoff includes daylight saving time in force at that moment. If the conversion fails,
    // local time equals UTC.
    return localtime_r(&seconds, &parts) ? TimeSpan(parts.tm_gmtoff * kSecond) : TimeSpan();
}

// Pads but never cuts: 7 in width 2 gives "07", 2024 in width 3 stays "2024". The inner min keeps
// the unsigned subtraction from wrapping when the number is wider than asked.
void AppendPadded(std::string& text, int number, size_t width)
{
    const std::string digits = std::to_string(number);
    text.append(width - std::min(width, digits.size()), '0');
    text += digits;
}

/// Writes the part of `date` that `letter`, standing `count` times, asks for; false for other letters.
bool AppendPart(std::string& text, const DateTime& date, char letter, size_t count)
{
    const size_t width = std::min<size_t>(count, 2);
    switch (letter) {
    case 'y':
        // One or two letters give the year within its century, 2024 as "24"; three or more give
        // the full year, so "yyyy" writes the year 987 as "0987".
        AppendPadded(text, count > 2 ? date.Year() : date.Year() % 100, count > 2 ? std::min<size_t>(count, 4) : width);
        return true;
    case 'M':
        AppendPadded(text, date.Month(), width);
        return true;
    case 'd':
        AppendPadded(text, date.Day(), width);
        return true;
    case 'H':
        AppendPadded(text, date.Hour(), width);
        return true;
    case 'h':
        // Maps 0 to 12, 12 to 12 and 13 to 1, since a 12-hour clock has no hour 0.
        AppendPadded(text, (date.Hour() + 11) % 12 + 1, width);
        return true;
    case 'm':
        AppendPadded(text, date.Minute(), width);
        return true;
    case 's':
        AppendPadded(text, date.Second(), width);
        return true;
    case 'f':
        // The letter count picks the leading digits of the fraction: 250 ms is "2", "25" or "250".
        // More than three letters still give three digits.
        AppendPadded(text, date.Millisecond() / (count == 1 ? 100 : count == 2 ? 10 : 1), std::min<size_t>(count, 3));
        return true;
    default:
        return false;
    }
}

}

// Rounds to the nearest tick, so that a product lying just below a whole tick because of floating
// point doesn't lose one.
TimeSpan TimeSpan::FromSeconds(double seconds)
{
    return TimeSpan(ToInt<int64_t>(std::round(seconds * kTicksPerSecond)));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
{
    year = std::clamp(year, 1, 9999);
    month = std::clamp(month, 1, 12);
    // The day comes last because its limit depends on the clamped year and month: 30 February 2023
    // becomes the 28th.
    day = std::clamp(day, 1, DaysInMonth(year, month));
    const int64_t seconds = std::clamp(hour, 0, 23) * 3600 + std::clamp(minute, 0, 59) * 60 + std::clamp(second, 0, 59);
    _ticks = TicksOf(std::chrono::year(year) / month / day) + seconds * kSecond;
}

DateTime DateTime::UtcNow()
{
    // A clock that was set takes precedence; what it returns is passed on unchanged.
    if (UtcClock()) {
        return UtcClock()();
    }
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, kSecond>>;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(std::chrono::duration_cast<Ticks>(now).count() + kUnixDay * kDay);
}

DateTime DateTime::LocalNow() { return UtcNow().ToLocal(); }

DateTime DateTime::FromUnixSeconds(int64_t seconds)
{
    constexpr int64_t kFarthest = kMaxTicks / kSecond;
    // Clamping before the multiplication keeps the product within int64_t; the constructor then
    // cuts the sum to the years 1 to 9999.
    return DateTime(std::clamp(seconds, -kFarthest, kFarthest) * kSecond + kUnixDay * kDay);
}

// Reads up to six numbers, each after the first preceded by one separator from its entry in
// kBefore. Parts that weren't given stay 0.
bool DateTime::TryParse(std::string_view text, DateTime& out)
{
    constexpr std::string_view kBefore[] = { "", "-/", "-/", " T", ":", ":" };
    const std::string trimmed = Text::Trim(text);
    const char* next = trimmed.data();
    const char* const end = next + trimmed.size();
    int parts[] = { 0, 0, 0, 0, 0, 0 };
    size_t count = 0;
    for (; count < std::size(parts) && next != end; ++count) {
        if (count > 0 && kBefore[count].find(*next++) == std::string_view::npos) {
            return false;
        }
        // Skips no blanks and fails when nothing follows a separator, so "2020-" is refused. It
        // does accept a minus sign; such values fall out at the comparison below.
        const auto [after, error] = std::from_chars(next, end, parts[count]);
        if (error != std::errc()) {
            return false;
        }
        next = after;
    }
    const auto [year, month, day, hour, minute, second] = parts;
    const DateTime date(year, month, day, hour, minute, second);
    // The constructor clamps silently, so comparing the parts shows whether the input was a real
    // date: 2023-02-30 comes back as the 28th and is refused. A missing month or day is 0, becomes
    // 1 and is refused too.
    const bool exact = date.Year() == year && date.Month() == month && date.Day() == day && date.Hour() == hour
        && date.Minute() == minute && date.Second() == second;
    // Four parts would be an hour without minutes. Text left over after the sixth number, such as
    // a fraction of a second, also fails.
    if (next != end || count == 4 || !exact) {
        return false;
    }
    out = date;
    return true;
}

int DateTime::DaysInMonth(int year, int month)
{
    const auto last = std::chrono::year(year) / std::clamp(month, 1, 12) / std::chrono::last;
    return static_cast<int>(static_cast<unsigned>(last.day()));
}

int64_t DateTime::UnixSeconds() const { return _ticks / kSecond - kUnixDay * 86400; }

DateTime DateTime::ToLocal() const { return *this + LocalOffset(*this); }

// Takes the local time for UTC to get a first offset, then asks again at the moment found. If
// clocks go from +1 to +2 at 01:00 UTC, local 01:30 first gets +2, which leads to 23:30 the day
// before; there the offset is +1, and the answer is 00:30.
DateTime DateTime::ToUtc() const
{
    const DateTime guess = *this - LocalOffset(*this); // the offset may differ on the other side of a clock change
    return *this - LocalOffset(guess);
}

int DateTime::Year() const { return static_cast<int>(Calendar(_ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(_ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(_ticks).day())); }
int DateTime::Hour() const { return TimeOfDay().Hours(); }
int DateTime::Minute() const { return TimeOfDay().Minutes(); }
int DateTime::Second() const { return TimeOfDay().Seconds(); }
int DateTime::Millisecond() const { return static_cast<int>(_ticks / (kSecond / 1000) % 1000); }
::DayOfWeek DateTime::DayOfWeek() const { return static_cast<::DayOfWeek>((_ticks / kDay + 1) % 7); }
// The difference is 0 on 1 January, hence the 1 added.
int DateTime::DayOfYear() const { return (Date() - DateTime(Year(), 1, 1)).Days() + 1; }
DateTime DateTime::Date() const { return DateTime(_ticks - _ticks % kDay); }
TimeSpan DateTime::TimeOfDay() const { return TimeSpan(_ticks % kDay); }

DateTime DateTime::AddDays(double days) const { return AddSeconds(days * 86400); }
DateTime DateTime::AddHours(double hours) const { return AddSeconds(hours * 3600); }
DateTime DateTime::AddMinutes(double minutes) const { return AddSeconds(minutes * 60); }
DateTime DateTime::AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }

// Counts months from year 0, so January of year 1 is 12. For 2024-01-31 plus one month the count
// is 24289, which is year 2024 and remainder 1, February; the constructor cuts day 31 to 29. The
// time of day is added separately to keep fractions of a second.
DateTime DateTime::AddMonths(int months) const
{
    const int64_t month = int64_t(Year()) * 12 + Month() - 1 + months;
    if (month < 12) {
        return Min();
    }
    if (month >= 10000 * 12) {
        return Max();
    }
    return DateTime(static_cast<int>(month / 12), static_cast<int>(month % 12) + 1, Day()) + TimeOfDay();
}

// With the span limited to kMaxTicks either way, the sum can't overflow before the constructor
// clamps it.
DateTime DateTime::operator+(TimeSpan span) const
{
    return DateTime(_ticks + std::clamp(span.Ticks(), -kMaxTicks, kMaxTicks));
}

DateTime DateTime::operator-(TimeSpan span) const
{
    return DateTime(_ticks - std::clamp(span.Ticks(), -kMaxTicks, kMaxTicks));
}

std::string DateTime::ToString(std::string_view pattern) const
{
    std::string text;
    while (!pattern.empty()) {
        const char letter = pattern[0];
        // Takes a whole run of one character at a time, as the length of the run selects the form:
        // "MM" is one part, not two.
        size_t used = std::min(pattern.find_first_not_of(letter), pattern.size());
        if (letter == '\'' || letter == '"') {
            // Without a closing quote the rest of the pattern counts as quoted. "HH'h'mm" gives
            // "14h05".
            const size_t end = std::min(pattern.find(letter, 1), pattern.size());
            text += pattern.substr(1, end - 1);
            used = std::min(end + 1, pattern.size());
        } else if (!AppendPart(text, *this, letter, used)) {
            text += pattern.substr(0, used);
        }
        pattern.remove_prefix(used);
    }
    return text;
}

void SetUtcClock(std::function<DateTime()> clock) { UtcClock() = std::move(clock); }

void SetLocalOffsetMinutes(int minutes) { fixedOffsetMinutes = minutes; }
