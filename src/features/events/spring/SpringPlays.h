#pragma once

/// What a day of the festival rewards more highly.
enum class SpringFestivalPlay : int { None, JoinBattle, TrialTower, Adventure, DailyChange, All };

/// The festival's schedule, which client and server both work out.
namespace SpringPlays {

/// Days count from 1. From the twelfth on there is none.
SpringFestivalPlay OfDay(int day);
constexpr bool Includes(SpringFestivalPlay today, SpringFestivalPlay play)
{
    return today == play || today == SpringFestivalPlay::All;
}
/// More fights for the co-op battle; for the others, the share by which rewards grow.
int Bonus(SpringFestivalPlay today, SpringFestivalPlay play);

}
