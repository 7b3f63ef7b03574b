#pragma once

#include "standin/Player.h"
#include "standin/ServerTime.h"

/// A count that begins anew with each day, week or month: by its number.
struct Tally {
    void Keep(Keeper& keep) { keep(period, count, last); }

    int& In(int current)
    {
        if (current != period) {
            *this = { current, 0, current == period + 1 ? count : 0 };
        }
        return count;
    }
    int Before(int current)
    {
        In(current);
        return last;
    }

    int period = 0, count = 0, last = 0;
};

/// What the rankings count of a player.
struct Tallies {
    static constexpr auto kSavedAs = "tallies";
    void Keep(Keeper& keep) { keep(monthsWins, monthsLikes, weeksFights, brawlStreak); }

    static int ThisMonth()
    {
        constexpr int kMonths = 12;
        const DateTime today = ServerTime::StartOf(ServerTime::Today());
        return today.Year() * kMonths + today.Month();
    }
    static int ThisWeek() { return ServerTime::Today() / 7; }

    Tally monthsWins, monthsLikes;
    Tally weeksFights; // ranked ones
    Tally brawlStreak; // the day's longest
};
