/*
 * Holds the festival's fixed schedule and looks up the bonus that a day gives to a play.
 */
#include "features/events/spring/SpringPlays.h"

#include "settings/EventSettings.h"

SpringFestivalPlay SpringPlays::OfDay(int day)
{
    using enum SpringFestivalPlay;
    constexpr SpringFestivalPlay kDays[] = { JoinBattle, TrialTower, All, All, Adventure, DailyChange, JoinBattle,
        TrialTower, Adventure, DailyChange, All };
    return day >= 1 && day <= std::ssize(kDays) ? kDays[day - 1] : None;
}

int SpringPlays::Bonus(SpringFestivalPlay today, SpringFestivalPlay play)
{
    // JoinBattle is place 0. None wraps round to the largest size_t, so the bounds check below
    // turns it into a bonus of 0.
    const size_t place = static_cast<size_t>(play) - 1;
    return Includes(today, play) && place < GameDefines::SpringParamList.size() ? GameDefines::SpringParamList[place]
                                                                                : 0;
}
