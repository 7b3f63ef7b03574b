#pragma once

#include "base/DateTime.h"

#include <array>
#include <string>
#include <string_view>

/// Reads the time from public servers of the daytime protocol. It blocks for as long as they take.
namespace Daytime {

struct SYSTEMTIME {
    explicit SYSTEMTIME(DateTime time = {});

    int16_t wYear = 0, wMonth = 0, wDayOfWeek = 0, wDay = 0, wHour = 0, wMinute = 0, wSecond = 0, wMilliseconds = 0;
};

inline constexpr std::string_view Servers[] = { "time-a-g.nist.gov", "time-b-g.nist.gov", "time-c-g.nist.gov",
    "time-d-g.nist.gov", "time-e-g.nist.gov", "time-a-wwv.nist.gov", "time-b-wwv.nist.gov", "time-c-wwv.nist.gov",
    "time-d-wwv.nist.gov", "time-a-b.nist.gov", "time-b-b.nist.gov", "time-c-b.nist.gov", "time-d-b.nist.gov" };
inline constexpr int THRESHOLD_SECONDS = 15;
inline std::string LastHost; // answered last
inline DateTime LastSysTime; // the device's UTC clock when it did

/// `DateTime::Min()` when the server gives no valid answer.
DateTime GetNISTTime(std::string_view host, int port = 13);
/// What such an answer says, likewise.
DateTime ReadAnswer(std::string_view answer);
/// The first valid answer, else the device's UTC clock.
DateTime GetTime();
/// Whole days don't count.
int SecondsDifference(DateTime dt1, DateTime dt2);
/// False too when no server answers.
bool WindowsClockIncorrect();

void GetSystemTime(SYSTEMTIME& time);
/// False where the system doesn't let the program set its clock.
bool SetSystemTime(const SYSTEMTIME& time);
bool SetWindowsClock(DateTime time);

}
