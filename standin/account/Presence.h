#pragma once

#include "standin/Player.h"
#include "standin/ServerTime.h"

/// When players are there. Two of three invented ones are always about; the others look in once a day, each at an hour
/// of his own.
namespace Presence {

inline bool IsAbout(const Player& player)
{
    constexpr int kGuilds = 6; // each has some of both sorts
    return player.IsInvented() ? player.id / kGuilds % 3 != 0 : player.IsOnline();
}

inline DateTime LastSeen(const Player& player)
{
    const DateTime now = ServerTime::Now();
    if (!player.IsInvented() || IsAbout(player)) {
        return now;
    }
    const DateTime visit = now.Date().AddHours(player.id * 5 % 24);
    return visit < now ? visit : visit.AddDays(-1);
}

/// Since 05:00. Who wasn't has done nothing today.
inline bool WasHereToday(const Player& player) { return ServerTime::DayOf(LastSeen(player)) == ServerTime::Today(); }

}
