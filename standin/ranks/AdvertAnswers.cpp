#include "families/AdvertAnswers.h"

#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "tables/shops/AdvertTables.h"

namespace {

constexpr auto kAdvertsAfterFights = "TodayRankWatchCounts", kAdvertsAtHome = "TodayMainUIWatchAdsCounts";
constexpr auto kAdvertTimes = "MainUIWatchTimeListStr";

/// The client draws the gift, so all that can be checked is how many there are in a day.
ActionParam RewardAdvert(Call& call)
{
    constexpr int kAtHome = 3, kMostInADay = 20;
    Player& player = call.Who();
    const DataAdsGift& gift = Need(Rules::Find<TableAdsGift>(call.Int("extraParam")));
    const bool atHome = call.Int("type") == kAtHome;
    Require(player.Int(atHome ? kAdvertsAtHome : kAdvertsAfterFights) < kMostInADay);
    player.Add(atHome ? kAdvertsAtHome : kAdvertsAfterFights, 1);
    if (atHome) {
        player.Add("MainUIWatchAdsCounts", 1);
        player.Set(kAdvertTimes, Format("{0}{1},", player.Text(kAdvertTimes), ServerTime::Now().Ticks()));
    }
    Rewards::Present(call, Rewards::FromTable(gift.Rewards));
    return player.Values(); // the reply's fields are those of the snapshot
}

}

void AddAdvertAnswers(Answers& answers)
{
    answers.Add(2772, RewardAdvert);
    answers.ResetDaily({ kAdvertsAfterFights, kAdvertsAtHome });
    answers.onNewDay += [](Player& player) { player.Set(kAdvertTimes, std::string()); };
}
