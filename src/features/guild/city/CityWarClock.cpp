/*
 * Tells the phase of the city war, the rounds that are open and the hours that earn from the times
 * passed in alone, without reading a clock.
 */
#include "features/guild/city/CityWarClock.h"

namespace {

constexpr int kSunday = 6 * 24;
constexpr double kSeasonEnds = kSunday + 22.5;

/// Since Monday 00:00.
double HourOfWeek(DateTime time)
{
    const int day = (static_cast<int>(time.DayOfWeek()) + 6) % 7;
    return day * 24 + time.TimeOfDay().TotalHours();
}

}

GVGState CityWarClock::StateAt(DateTime time)
{
    if (const double hour = HourOfWeek(time); hour < kOpens || hour >= kSeasonEnds) {
        return GVGState::prepare;
    }
    if (time.Hour() == kDecisive) {
        return GVGState::fire;
    }
    return time.Hour() >= kCloses || time.Hour() < kOpens ? GVGState::protect : GVGState::open;
}

bool CityWarClock::IsRoundOpen(int round, DateTime time)
{
    constexpr int kRounds = 3;
    const double hour = HourOfWeek(time);
    const bool closedOnSunday = hour >= kSunday && hour < kSunday + kOpens;
    // Rounds 1, 2 and 3 give 34, 82 and 130 hours, which are Tuesday, Thursday and Saturday at
    // ten.
    return round <= 0 || (round <= kRounds && !closedOnSunday && hour >= (2 * round - 1) * 24 + kOpens);
}

double CityWarClock::EarningHours(DateTime startTime, DateTime changeTime, DateTime now)
{
    constexpr double kDay = 24, kDecisiveExtra = 9;
    const DateTime end = std::min(now, startTime.AddHours(kDay));
    const double hours = std::max((end - changeTime).TotalHours(), 0.0);
    if (hours > kDay) {
        return kDay + kDecisiveExtra;
    }
    // The overlap with the decisive hour is added nine times more: changed at 20:30 and asked at
    // 21:30, 1 hour plus 9 * 0.5 gives 5.5.
    const DateTime from = std::max(changeTime.Date().AddHours(kDecisive), changeTime),
                   to = std::min(changeTime.Date().AddHours(kCloses), end);
    return hours + kDecisiveExtra * std::max((to - from).TotalHours(), 0.0);
}
