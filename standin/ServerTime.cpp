/*
 * Computes the server's time as UTC plus offsets in ticks: the zone's, the lead, and for Now also
 * what a living Moment adds. The offsets are atomic, so other threads may read them while one is
 * replaced.
 */
#include "standin/ServerTime.h"

#include <atomic>

namespace {

constexpr int kDayTurns = 5; // o'clock

std::atomic<int64_t> leadTicks = 0;
std::atomic<int64_t> shownTicks = 0; // further ahead, by a `Moment`
/// Of the machine's zone, so that a war at ten is at the player's ten o'clock.
std::atomic<int64_t> zoneTicks = 0;

DateTime MachineTime() { return DateTime::UtcNow() + TimeSpan(zoneTicks); }

}

DateTime ServerTime::Now() { return Latest() + TimeSpan(shownTicks); }
DateTime ServerTime::Latest() { return MachineTime() + Lead(); }
DateTime ServerTime::NotLater(DateTime kept, double secondsAhead)
{
    return std::min(kept, Latest().AddSeconds(secondsAhead));
}
TimeSpan ServerTime::Lead() { return TimeSpan(leadTicks); }
void ServerTime::SetLead(TimeSpan lead)
{
    FollowZone();
    leadTicks = lead.Ticks();
}

bool ServerTime::FollowZone()
{
    const DateTime now = DateTime::UtcNow();
    const int64_t ticks = (now.ToLocal() - now).Ticks();
    return zoneTicks.exchange(ticks) != ticks;
}

void ServerTime::Set(DateTime now)
{
    // Brings the zone's offset up to date first, since the difference below is taken from
    // MachineTime, which includes it.
    SetLead({});
    SetLead(now - MachineTime());
}

// Remembers the offset it replaces, so nested ones must end in reverse order.
ServerTime::Moment::Moment(DateTime time)
    : _former(shownTicks.exchange((time - Latest()).Ticks()))
{
}
ServerTime::Moment::~Moment() { shownTicks = _former; }

// Five hours come off before days are counted: 04:59 still belongs to the day before.
int ServerTime::DayOf(DateTime time) { return (time.AddHours(-kDayTurns) - DateTime()).Days(); }
DateTime ServerTime::StartOf(int day) { return DateTime().AddDays(day).AddHours(kDayTurns); }
