#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Maybe.h"

#include <vector>

struct HuangUpMoneyInfo;

namespace Util {

/// Server clock minus the device's UTC clock, in ticks; set whenever the server tells its time.
inline int64_t ServerToLocalTimeDelta = 0;

/// The present moment for all game logic: the server's clock.
inline DateTime GetCurrentDateTime() { return DateTime::UtcNow() + TimeSpan(ServerToLocalTimeDelta); }

/// 1970-01-01 00:00:00.
inline constexpr DateTime Time1970 { 621'355'968'000'000'000 };

// --- the game day, which begins at 05:00; daily limits compare `GetLogicRefreshTime`, never dates

/// When the game day of `time` began. A moment that was never set stays as it is.
DateTime GetLogicRefreshTime(DateTime time);
/// When the present one began.
inline DateTime GameDay() { return GetLogicRefreshTime(GetCurrentDateTime()); }
/// 05:00 on the date of `time`.
DateTime GetRefreshTimeByTime(DateTime time);
/// 00:00 of this week's Monday.
DateTime GetCurrentMondayTime();

/// Whole seconds since a moment given in ticks; negative while it lies ahead.
int64_t GetDeltaTime(int64_t ticks);
/// Until the next midnight.
int GetBattleMissionRestTime();
/// Seconds of the device's own clock since year 1.
int64_t GetStandardTime();
/// Unix time as text. A moment that it can't hold throws `std::out_of_range`.
std::string GetTimeStamp();
std::string GetTimeStampMS();
std::string GetTimeStampFrom(DateTime time);
inline DateTime Date(int64_t unixSeconds) { return Time1970.AddSeconds(static_cast<double>(unixSeconds)); }

/// When a piece of idle income ends; now, while it goes on.
DateTime GetPieceEndTime(const std::vector<Ptr<HuangUpMoneyInfo>>& list, int index);

/// User id → ticks until which the player may not invite that user again.
inline Dict<int, int64_t> CdDic;
void SetCD(int userId);

}
