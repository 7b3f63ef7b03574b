#pragma once

#include <algorithm>
#include <compare>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

/// A length of time in ticks of 100 ns.
class TimeSpan {
public:
    static constexpr int64_t kTicksPerSecond = 10'000'000;

    constexpr TimeSpan() = default;
    explicit constexpr TimeSpan(int64_t ticks)
        : _ticks(ticks)
    {
    }
    static TimeSpan FromSeconds(double seconds);

    constexpr int64_t Ticks() const { return _ticks; }
    constexpr double TotalDays() const { return TotalSeconds() / 86400; }
    constexpr double TotalHours() const { return TotalSeconds() / 3600; }
    constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
    constexpr double TotalSeconds() const { return static_cast<double>(_ticks) / kTicksPerSecond; }
    constexpr double TotalMilliseconds() const { return TotalSeconds() * 1000; }
    constexpr int Days() const { return static_cast<int>(_ticks / (86400 * kTicksPerSecond)); }
    constexpr int Hours() const { return static_cast<int>(_ticks / (3600 * kTicksPerSecond) % 24); }
    constexpr int Minutes() const { return static_cast<int>(_ticks / (60 * kTicksPerSecond) % 60); }
    constexpr int Seconds() const { return static_cast<int>(_ticks / kTicksPerSecond % 60); }

    constexpr TimeSpan operator+(TimeSpan other) const { return TimeSpan(_ticks + other._ticks); }
    constexpr TimeSpan operator-(TimeSpan other) const { return TimeSpan(_ticks - other._ticks); }
    constexpr TimeSpan operator-() const { return TimeSpan(-_ticks); }
    constexpr auto operator<=>(const TimeSpan&) const = default;

private:
    int64_t _ticks = 0;
};

enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

/// A point of the calendar: ticks of 100 ns since 0001-01-01. It carries no time zone; the function that makes it says
/// which clock it was read from. Results outside years 1 to 9999 stop at the bound.
class DateTime {
public:
    constexpr DateTime() = default;
    explicit constexpr DateTime(int64_t ticks)
        : _ticks(std::clamp<int64_t>(ticks, 0, kMaxTicks))
    {
    }
    /// Out-of-range parts stop at the nearest valid date.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    static DateTime UtcNow();
    static DateTime LocalNow();
    static DateTime FromUnixSeconds(int64_t seconds);
    /// "2020-01-02 03:04:05", "2020/1/2 3:04", "2020-1-2T3:04:05", "2020/1/2"; false leaves `out` alone.
    static bool TryParse(std::string_view text, DateTime& out);
    static constexpr DateTime Min() { return DateTime(0); }
    static constexpr DateTime Max() { return DateTime(kMaxTicks); }
    static int DaysInMonth(int year, int month);

    constexpr int64_t Ticks() const { return _ticks; }
    int64_t UnixSeconds() const;
    DateTime ToLocal() const; // from UTC
    DateTime ToUtc() const; // from local time

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int Millisecond() const;
    ::DayOfWeek DayOfWeek() const;
    int DayOfYear() const;
    DateTime Date() const;
    TimeSpan TimeOfDay() const;

    DateTime AddDays(double days) const;
    DateTime AddHours(double hours) const;
    DateTime AddMinutes(double minutes) const;
    DateTime AddSeconds(double seconds) const;
    DateTime AddMonths(int months) const;

    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const;
    constexpr TimeSpan operator-(DateTime other) const { return TimeSpan(_ticks - other._ticks); }
    constexpr auto operator<=>(const DateTime&) const = default;

    /// yyyy yy MM M dd d HH H hh h mm m ss s fff ff f, quoted text and other characters as they are.
    std::string ToString(std::string_view pattern = "yyyy/MM/dd HH:mm:ss") const;

private:
    static constexpr int64_t kMaxTicks = 3'155'378'975'999'999'999; // the last of year 9999

    int64_t _ticks = 0;
};

/// Replaces the machine's clock (tests). An empty function brings it back.
void SetUtcClock(std::function<DateTime()> clock);
/// Minutes east of UTC instead of the machine's zone (tests); INT_MIN brings it back.
void SetLocalOffsetMinutes(int minutes);
