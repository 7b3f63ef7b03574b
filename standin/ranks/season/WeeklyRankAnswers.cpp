/*
 * Rewards a player once a week for his place in his realm's standings by score. A new player and
 * the turn of a realm's day both lead to FollowRankedWeeks, which compares the week stored for him
 * with the calendar's and mails the award when the stored one is older.
 */
#include "families/WeeklyRankAnswers.h"

#include "features/shops/stores/ShopPrices.h"
#include "settings/ItemSettings.h"
#include "standin/Rules.h"
#include "standin/ranks/Standings.h"
#include "standin/ranks/season/Seasons.h"
#include "standin/social/chat/Mail.h"
#include "tables/ranks/RankRewardTables.h"
#include "tables/room/ItemTables.h"

namespace {

struct RankedWeek {
    static constexpr auto kSavedAs = "rankedWeek";
    void Keep(Keeper& keep) { keep(number); }
    int number = 0; // the last that has begun for him
};

/// Seeds, and random pieces of the award's quality.
void MailWeeklyAward(Player& player, int place)
{
    const auto award = Rules::First<TableWeeklyRankReward>(
        [=](const DataWeeklyRankReward& row) { return row.rank_min <= place && place <= row.rank_max; });
    // A place that no row's range covers gets no mail.
    if (!award) {
        return;
    }
    Rewards::Items items { { ShopPrices::kSeeds, award->seed_count } };
    if (const auto pieces = Rules::First<TableItem>([&](const DataItem& item) {
            return item.itemtype == GameDefines::SummonItemType && item.itemColor == award->quality;
        })) {
        items[static_cast<int>(pieces->id)] = award->reward_counts;
    }
    Mail::Send(player, { .title = "全服排行", .text = Format("你上周在排位赛的名次：\n{0}", place), .items = items });
}

void FollowRankedWeeks(Player& player)
{
    // The running week is stored before the test, so a second call in the same week mails nothing.
    // A stored 0 means that he is followed for the first time: he gets his number but no award.
    // Several missed weeks still make one mail.
    const int last = std::exchange(player.State<RankedWeek>().number, Seasons::RunningWeek());
    if (last > 0 && last < Seasons::RunningWeek() && !player.IsInvented()) {
        const auto scoreOf = [](Player& each) { return each.Int("score_normal"); };
        MailWeeklyAward(player, PlaceAmong(StandingsBy(player.realm, scoreOf), player));
    }
}

}

void AddWeeklyRankAnswers(Answers& answers)
{
    answers.onNewPlayer += FollowRankedWeeks;
    answers.onRealmDay += [](Realm& realm) { // before anybody's season ends and takes from his score
        for (Player& player : realm.Players()) {
            FollowRankedWeeks(player);
        }
    };
}
