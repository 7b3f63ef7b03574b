#include "features/events/power/PowerContest.h"

#include "net/ActionParam.h"
#include "tables/events/EEventType.h"

const PowerContest PowerContest::kBook { EEventType::BookPower, &PlayerFields::BookPower, &PlayerFields::BookPower,
    &PlayerFields::BookPowerRankList, &PlayerFields::BookAwardList };
const PowerContest PowerContest::kStar { EEventType::StarPower, &PlayerFields::StarPower, &PlayerFields::StarPower,
    &PlayerFields::StarPowerRankList, &PlayerFields::StarPowerRankAward };
const PowerContest PowerContest::kProp { EEventType::PropPower, &PlayerFields::PropPower, &PlayerFields::PropPower,
    &PlayerFields::PropPowerRankList, &PlayerFields::PropPowerRankAward };
const PowerContest PowerContest::kWeapon { EEventType::WeaponPower, &PlayerFields::WeaponPower,
    &PlayerFields::WeaponPower, &PlayerFields::WeaponPowerRankList, &PlayerFields::WeaponPowerRankAward };
const PowerContest PowerContest::kBeast { EEventType::BeastPower, &PlayerFields::BeastPower, &PlayerFields::BeastCount,
    &PlayerFields::BeastPowerRankList, &PlayerFields::BeastPowerRankAward };

PowerContest::Ranking PowerContest::ReadRanking(const std::vector<ActionResult>& entries)
{
    Ranking ranking;
    for (const ActionResult& entry : entries) {
        ranking.push_back(
            MakePtr<PlayerData::PowerRankData>(PlayerData::PowerRankData { .UserId = entry.Get<int>("UserId"),
                .Power = entry.Get<int>("Power"),
                .Rank = entry.Get<int>("Rank"),
                .Name = entry.Get<std::string>("Name"),
                .GuildName = entry.Get<std::string>("GuildName") }));
    }
    return ranking;
}
