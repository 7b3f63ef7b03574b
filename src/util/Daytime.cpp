/*
 * Asks time servers one after another over TCP, cuts the time out of fixed places in their answer
 * and compares it with the device's clock. GetTime leaves two results behind for
 * WindowsClockIncorrect: LastHost, empty when no server answered, and LastSysTime, the clock's
 * reading to compare with. The other half turns a time into calendar fields and sets the system
 * clock from them.
 */
#include "util/Daytime.h"

#include "base/Numbers.h"
#include "util/LogManager.h"
#include "util/Time.h"

#include <ctime>
#include <memory>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

constexpr timeval kPatience { .tv_sec = 3, .tv_usec = 0 }; // for the connection, and for each piece of the answer
constexpr size_t kLongestAnswer = 128;

/// A connection to the first address of a host that takes one, or -1.
int Connect(std::string_view host, int port)
{
    addrinfo wanted {};
    wanted.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (getaddrinfo(std::string(host).c_str(), ToText(port).c_str(), &wanted, &found) != 0) {
        return -1;
    }
    // Frees the list on every way out, including the return from within the loop.
    const std::unique_ptr<addrinfo, void (*)(addrinfo*)> addresses(found, freeaddrinfo);
    for (const addrinfo* address = found; address; address = address->ai_next) {
        const int line = socket(address->ai_family, address->ai_socktype, address->ai_protocol);
        if (line < 0) {
            continue;
        }
        // The limits are set before connecting, because the one for sending also bounds the
        // connection itself.
        setsockopt(line, SOL_SOCKET, SO_SNDTIMEO, &kPatience, sizeof kPatience);
        setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &kPatience, sizeof kPatience);
        if (connect(line, address->ai_addr, address->ai_addrlen) == 0) {
            return line;
        }
        close(line);
    }
    return -1;
}

}

namespace Daytime {

DateTime GetNISTTime(std::string_view host, int port)
{
    const int line = Connect(host, port);
    if (line < 0) {
        LogManager::LogError("Socket Exception [{0}]", host);
        return DateTime::Min();
    }
    // Taken once the connection stands, so the time spent on finding and reaching the server
    // doesn't count as an error of the clock.
    LastSysTime = DateTime::UtcNow();
    char answer[kLongestAnswer];
    // Waits for the full buffer, so an answer arriving in pieces is put together. A normal answer
    // is shorter than that, and the server's closing of the connection ends the wait.
    const ssize_t length = recv(line, answer, sizeof answer, MSG_WAITALL);
    close(line);
    return length > 0 ? ReadAnswer({ answer, static_cast<size_t>(length) }) : DateTime::Min();
}

DateTime ReadAnswer(std::string_view answer)
{
    // "\n60374 24-03-05 17:08:09 00 0 0 123.4 UTC(NIST) *": day number, date, time; the second lone digit is the health
    constexpr std::string_view kMark = "UTC(NIST)";
    constexpr size_t kMarkPlace = 38, kHealthPlace = 30;
    constexpr int kFirstDayOf1900 = 15020, kFirstDayOf2000 = 51544;
    // The length is tested first, as substr throws when its start lies beyond the end.
    if (answer.size() < kMarkPlace || !answer.substr(kMarkPlace).starts_with(kMark) || answer[kHealthPlace] != '0') {
        return DateTime::Min();
    }
    const int day = NumberOr(answer.substr(1, 5));
    const auto year = ParseNumber<uint8_t>(answer.substr(7, 2));
    DateTime time;
    if (day >= kFirstDayOf1900 && year) {
        // The year has two digits, so the day number picks the century: 60374 is past 51544, and
        // 24 becomes 2024. The 15 characters from place 9, "-03-05 17:08:09", complete the text.
        DateTime::TryParse(ToText((day < kFirstDayOf2000 ? 1900 : 2000) + *year).append(answer.substr(9, 15)), time);
    }
    return time;
}

DateTime GetTime()
{
    // Cleared first, so that a leftover host can't make the fallback below look like a server's
    // answer.
    LastHost.clear();
    for (const std::string_view host : Servers) {
        if (const DateTime time = GetNISTTime(host); time > DateTime::Min()) {
            LastHost = host;
            return time;
        }
    }
    return DateTime::UtcNow();
}

int SecondsDifference(DateTime dt1, DateTime dt2)
{
    const TimeSpan span = dt1 - dt2;
    // A span of 1 day and 1:02:03 gives 3723. The sign stays: negative when dt1 is the earlier.
    return span.Seconds() + 60 * span.Minutes() + 3600 * span.Hours();
}

bool WindowsClockIncorrect()
{
    // GetTime has to run first, since it fills both values used below. A difference of exactly 15
    // seconds still passes.
    const DateTime time = GetTime();
    return !LastHost.empty() && std::abs(SecondsDifference(time, LastSysTime)) > THRESHOLD_SECONDS;
}

SYSTEMTIME::SYSTEMTIME(DateTime time)
    : wYear(static_cast<int16_t>(time.Year()))
    , wMonth(static_cast<int16_t>(time.Month()))
    , wDayOfWeek(static_cast<int16_t>(time.DayOfWeek()))
    , wDay(static_cast<int16_t>(time.Day()))
    , wHour(static_cast<int16_t>(time.Hour()))
    , wMinute(static_cast<int16_t>(time.Minute()))
    , wSecond(static_cast<int16_t>(time.Second()))
    , wMilliseconds(static_cast<int16_t>(time.Millisecond()))
{
}

void GetSystemTime(SYSTEMTIME& time) { time = SYSTEMTIME(DateTime::UtcNow()); }

bool SetSystemTime(const SYSTEMTIME& time)
{
    const DateTime moment(time.wYear, time.wMonth, time.wDay, time.wHour, time.wMinute, time.wSecond);
    // The fields are read as UTC. DateTime is built without the milliseconds, so they are added
    // here: 250 become 250,000,000 nanoseconds.
    const timespec unixTime {
        .tv_sec = (moment - Util::Time1970).Ticks() / TimeSpan::kTicksPerSecond,
        .tv_nsec = time.wMilliseconds * 1'000'000L,
    };
    return clock_settime(CLOCK_REALTIME, &unixTime) == 0;
}

bool SetWindowsClock(DateTime time) { return SetSystemTime(SYSTEMTIME(time)); }

}
