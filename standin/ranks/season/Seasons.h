#pragma once

#include "standin/ServerTime.h"

/// The seasons of ranked play, numbered by the calendar.
namespace Seasons {

inline constexpr int kDays = 14;
inline constexpr int kInYear = 26;
inline constexpr int kGoldOfBanana = 10; // the table of grades counts their rewards in bananas

inline int Running() { return ServerTime::Today() / kDays; }
inline DateTime EndOf(int season) { return ServerTime::StartOf((season + 1) * kDays); }
/// The weeks of the server's ranking turn on Saturday.
inline constexpr int kSaturday = 5;
inline int RunningWeek() { return (ServerTime::Today() - kSaturday) / 7; }
inline DateTime EndOfWeek(int week) { return ServerTime::StartOf((week + 1) * 7 + kSaturday); }

/// Each ends with a report of its own, in summer.
constexpr int YearOf(int season) { return (season + kInYear / 2) / kInYear; }

}
