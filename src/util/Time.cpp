/*
 * Works out game days, waiting times and time stamps. Game logic takes the present from
 * `GetCurrentDateTime`, which follows the server, while the Unix stamps use the device's UTC clock
 * and `GetStandardTime` its local one. Values from these clocks must not be mixed in one
 * comparison.
 */
#include "util/Time.h"

#include "base/Numbers.h"
#include "core/player/PetRecords.h"

#include <limits>
#include <stdexcept>

namespace {

constexpr int kRefreshHour = 5; // when a game day begins
constexpr double kInvitationPause = 20; // seconds between two invitations of one user
constexpr double kOpenInvitationPause = 60;

/// The number's text in an unsigned field, as peers keep it.
template <class Field> std::string Stamp(double value)
{
    // A half goes to the even neighbour: 2.5 seconds become 2, and 3.5 become 4.
    const double rounded = RoundHalfToEven(value);
    if (rounded < 0 || rounded > static_cast<double>(std::numeric_limits<Field>::max())) {
        throw std::out_of_range("A time stamp can't hold this moment");
    }
    return ToText(static_cast<Field>(rounded));
}

}

namespace Util {

DateTime GetRefreshTimeByTime(DateTime time) { return time.Date().AddHours(kRefreshHour); }

DateTime GetLogicRefreshTime(DateTime time)
{
    // Besides marking an unset moment, 0 ticks has no day before it to step back to.
    if (time.Ticks() == 0) {
        return time;
    }
    const DateTime refresh = GetRefreshTimeByTime(time);
    // Tuesday 03:00 still belongs to the day that began on Monday at 05:00; 05:00 sharp opens the
    // new one.
    return time < refresh ? refresh.AddDays(-1) : refresh;
}

DateTime GetCurrentMondayTime()
{
    const DateTime today = GetCurrentDateTime().Date();
    // Days count from Sunday as 0, so Monday goes back (1 + 6) % 7 = 0 days and Sunday (0 + 6) % 7
    // = 6.
    return today.AddDays(-((static_cast<int>(today.DayOfWeek()) + 6) % 7));
}

int64_t GetDeltaTime(int64_t ticks) { return (GetCurrentDateTime().Ticks() - ticks) / TimeSpan::kTicksPerSecond; }

int GetBattleMissionRestTime()
{
    const DateTime now = GetCurrentDateTime();
    return static_cast<int>((now.Date().AddDays(1) - now).Ticks() / TimeSpan::kTicksPerSecond);
}

int64_t GetStandardTime() { return DateTime::LocalNow().Ticks() / TimeSpan::kTicksPerSecond; }

std::string GetTimeStamp() { return GetTimeStampFrom(DateTime::UtcNow()); }
std::string GetTimeStampMS() { return Stamp<uint64_t>((DateTime::UtcNow() - Time1970).TotalMilliseconds()); }
std::string GetTimeStampFrom(DateTime time) { return Stamp<uint32_t>((time - Time1970).TotalSeconds()); }

DateTime GetPieceEndTime(const std::vector<Ptr<HuangUpMoneyInfo>>& list, int index)
{
    // An index outside the list, negative ones included, throws `std::out_of_range`.
    const int64_t end = list.at(static_cast<size_t>(index))->endTime;
    return end == 0 ? GetCurrentDateTime() : DateTime(end);
}

void SetCD(int userId)
{
    const double pause = userId == 0 ? kOpenInvitationPause : kInvitationPause;
    // Stores the end of the pause, not its start. Another call for the same user replaces it,
    // counting from now.
    CdDic.Set(userId, GetCurrentDateTime().AddSeconds(pause).Ticks());
}

}
