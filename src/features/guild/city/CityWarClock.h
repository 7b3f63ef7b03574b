#pragma once

#include "base/DateTime.h"

/// `prepare` lies between two seasons; in `protect` only guards can be fought; `fire` is the decisive hour.
enum class GVGState : int { prepare = 0, open = 1, protect = 2, fire = 3 };

/// The week of the city war, which client and server reckon alike.
namespace CityWarClock {

inline constexpr int kOpens = 10, kDecisive = 21, kCloses = 22; // hours of each day

GVGState StateAt(DateTime time);
/// Cities open in three rounds: on Tuesday, Thursday and Saturday at ten. On Sunday all close again until ten. Those of
/// round 0 are always open.
bool IsRoundOpen(int round, DateTime time);
/// The hours that a territory has earned for since `changeTime`, up to a day after it was taken. The decisive hour of
/// the day of `changeTime` counts ten times.
double EarningHours(DateTime startTime, DateTime changeTime, DateTime now);

}
