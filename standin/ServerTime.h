#pragma once

#include "base/DateTime.h"

/// The stand-in's one clock. It runs with the machine's, any distance apart; clients follow it as the server's time.
namespace ServerTime {

DateTime Now();
/// The same, whatever a `Moment` shows.
DateTime Latest();
/// A kept moment, drawn back when it lies further ahead than it can: the clock has been set back since.
DateTime NotLater(DateTime kept, double secondsAhead = 0);
/// It runs on from there.
void Set(DateTime now);
/// How far it is ahead of the machine's.
TimeSpan Lead();
void SetLead(TimeSpan lead);
/// Summer time may have begun or ended since the clock was last set. True when that has moved it.
bool FollowZone();

/// While it lives, the clock shows another time.
class Moment {
public:
    explicit Moment(DateTime time);
    ~Moment();
    Moment(const Moment&) = delete;
    Moment& operator=(const Moment&) = delete;

private:
    int64_t _former;
};

/// The number of the game's day, which turns at 05:00. Day 0 was a Monday: `day % 7` is the weekday, `day / 7` the
/// week.
int DayOf(DateTime time);
inline int Today() { return DayOf(Now()); }
/// 05:00 of that day.
DateTime StartOf(int day);

}
