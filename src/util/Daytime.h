#pragma once

#include "base/DateTime.h"

#include <array>
#include <string>
#include <string_view>

/// Reads the time from public servers of the daytime protocol. It blocks for as long as they take.
namespace Daytime {

struct SYSTEMTIME {
    int16_t wYear = 0, wMonth = 0, wDayOfWeek = 0, wDay = 0, wHour = 0, wMinute = 0, wSecond = 0, wMilliseconds = 0;
};

inline constexpr int THRESHOLD_SECONDS = 15;
inline std::string LastHost; // answered last
inline DateTime LastSysTime; // the device's UTC clock when it did

/// `DateTime::Min()` when the server gives no valid answer.
DateTime GetNISTTime(std::string_view host);
/// What such an answer says, likewise.
DateTime ReadAnswer(std::string_view answer);
/// The first valid answer, else the device's UTC clock.
DateTime GetTime();
/// Whole days don't count.
int SecondsDifference(DateTime dt1, DateTime dt2);
bool WindowsClockIncorrect();

void GetSystemTime(SYSTEMTIME& time);
/// False where the system doesn't let the program set its clock.
bool SetSystemTime(const SYSTEMTIME& time);
bool SetWindowsClock(DateTime time);

}
