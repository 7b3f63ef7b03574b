/*
 * Describes each contest by pointers to the members of PlayerPower that hold its data, so that the
 * same code can serve all five when given one of these constants and a player's data. ReadRanking
 * turns the entries of a reply into ranking records.
 */
#include "features/events/power/PowerContest.h"

#include "core/player/PlayerPower.h"
#include "net/ActionParam.h"
#include "tables/events/EEventType.h"

// The values go by position: type, power, progress, ranking, taken. Power and progress have the
// same type, so swapping them would still compile.
const PowerContest PowerContest::kBook { EEventType::BookPower, &PlayerPower::BookPower, &PlayerPower::BookPower,
    &PlayerPower::BookPowerRankList, &PlayerPower::BookAwardList };
const PowerContest PowerContest::kStar { EEventType::StarPower, &PlayerPower::StarPower, &PlayerPower::StarPower,
    &PlayerPower::StarPowerRankList, &PlayerPower::StarPowerRankAward };
const PowerContest PowerContest::kProp { EEventType::PropPower, &PlayerPower::PropPower, &PlayerPower::PropPower,
    &PlayerPower::PropPowerRankList, &PlayerPower::PropPowerRankAward };
const PowerContest PowerContest::kWeapon { EEventType::WeaponPower, &PlayerPower::WeaponPower,
    &PlayerPower::WeaponPower, &PlayerPower::WeaponPowerRankList, &PlayerPower::WeaponPowerRankAward };
// The one contest whose targets measure something other than its power: the count of beasts.
const PowerContest PowerContest::kBeast { EEventType::BeastPower, &PlayerPower::BeastPower, &PlayerPower::BeastCount,
    &PlayerPower::BeastPowerRankList, &PlayerPower::BeastPowerRankAward };

PowerContest::Ranking PowerContest::ReadRanking(const std::vector<ActionResult>& entries)
{
    // The order of the reply is kept, and Rank is the number it states, not the position in the
    // list.
    Ranking ranking;
    for (const ActionResult& entry : entries) {
        ranking.push_back(
            MakePtr<PlayerPower::PowerRankData>(PlayerPower::PowerRankData { .UserId = entry.Get<int>("UserId"),
                .Power = entry.Get<int>("Power"),
                .Rank = entry.Get<int>("Rank"),
                .Name = entry.Get<std::string>("Name"),
                .GuildName = entry.Get<std::string>("GuildName") }));
    }
    return ranking;
}
