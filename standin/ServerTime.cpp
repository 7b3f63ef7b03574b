#include "standin/ServerTime.h"

#include <atomic>

namespace {

constexpr int kDayTurns = 5; // o'clock

std::atomic<int64_t> leadTicks = 0;

}

DateTime ServerTime::Now() { return DateTime::UtcNow() + Lead(); }
void ServerTime::Set(DateTime now) { SetLead(now - DateTime::UtcNow()); }
TimeSpan ServerTime::Lead() { return TimeSpan(leadTicks); }
void ServerTime::SetLead(TimeSpan lead) { leadTicks = lead.Ticks(); }

int ServerTime::DayOf(DateTime time) { return (time.AddHours(-kDayTurns) - DateTime()).Days(); }
DateTime ServerTime::StartOf(int day) { return DateTime().AddDays(day).AddHours(kDayTurns); }
