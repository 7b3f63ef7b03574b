/*
 * Answers the client's calls for ranking lists and for the honours tied to ranked grades.
 * BestFirst sorts all players of the realm by a chosen value, and both the score groups and the
 * other rankings are built on it at each call. ValueOf supplies the figure for each kind of
 * ranking, from Tallies and other records for real players and mostly from fixed formulas for
 * invented ones. Duel deeds feed the weekly and monthly tallies. RankHonours keeps which grade
 * rewards have been taken, and the goods of the rank shop with their redraws.
 */
#include "families/RankingAnswers.h"

#include "features/ranks/EOtherRankType.h"
#include "standin/Deeds.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/account/NewPlayer.h"
#include "standin/account/Presence.h"
#include "standin/items/rewards/UnitChests.h"
#include "standin/ranks/Tallies.h"
#include "standin/ranks/honor/HonorValues.h"
#include "standin/ranks/season/Seasons.h"
#include "standin/role/Place.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/ranks/GradeTables.h"

#include <set>

namespace {

// Players in one group of the championship, which are neighbours by score.
constexpr int kGroupSize = 20;

struct RankHonours {
    static constexpr auto kSavedAs = "rankHonours";
    void Keep(Keeper& keep) { keep(taken, goods, redraws); }
    std::set<int> taken; // rewards for grades
    // This value means that no goods have been kept yet; KeepRankGoods compares against it.
    std::string goods = "0,0,0"; // of the shop
    int redraws = 0;
};

template <class Value> auto BestFirst(Realm& realm, Value value)
{
    auto players = realm.Players();
    // Stable, so players with equal values stay in the realm's order and don't change places
    // between calls.
    std::ranges::stable_sort(players, std::greater(), value);
    return players;
}

int ScoreOf(Player& player) { return player.Int("score_normal"); }
// The present score counts as well, should it be above the recorded best.
int BestScoreOf(Player& player) { return std::max(player.State<DuelRecord>().bestScore, ScoreOf(player)); }

/// The players of a group of neighbours by score; 0 is that of the best.
ActionParam::List GroupOf(Realm& realm, int group)
{
    ActionParam::List entries;
    for (int place = 0; Player & each : BestFirst(realm, ScoreOf)) {
        // Places 0 to 19 are group 0, 20 to 39 group 1. The rank given out counts within the
        // group: place 23 becomes rank 4 of group 1.
        if (place++ / kGroupSize == group) {
            entries.push_back({ { "rank", static_cast<int>(entries.size()) + 1 }, { "user_id", each.id },
                { "role_name", each.Name() }, { "role_score", ScoreOf(each) },
                { "win_times", each.State<DuelRecord>().rankedWins }, { "role_region", PlaceOf(each) },
                { "role_sex", each.Int("sex") } });
        }
    }
    return entries;
}

void CountFight(Player& player, int times, int type)
{
    // Only ranked duels count towards the week, whereas CountWin takes wins of every type for the
    // month.
    if (type == static_cast<int>(GameType::Rank)) {
        player.State<Tallies>().weeksFights.In(Tallies::ThisWeek()) += times;
    }
}

void CountWin(Player& player, int times, int) { player.State<Tallies>().monthsWins.In(Tallies::ThisMonth()) += times; }

ActionParam Championship(Call& call)
{
    Player& player = call.Who();
    const auto players = BestFirst(call.realm, ScoreOf);
    const auto own = std::ranges::find(players, player.id, [](const Player& each) { return each.id; });
    // Place 45 from 0 lies in group 2, which the client sees as area 3. A player without a grade
    // is treated as being in grade 1.
    const int group = static_cast<int>(own - players.begin()) / kGroupSize,
              gradeId = std::max(player.Int("grade_id"), 1);
    const DataChampionConfig& grade = Need(Rules::Find<TableChampionConfig>(gradeId));
    return { { "Children_1", GroupOf(call.realm, group) }, { "area_id", group + 1 }, { "grade_id", gradeId },
        { "account_rest_time", Seasons::EndOf(Seasons::Running()) },
        { "grade_reward_honor", grade.season_banana_add * Seasons::kGoldOfBanana },
        { "grade_reward_diamond", grade.season_diamond_add },
        { "champion_fight_count", player.State<Tallies>().weeksFights.In(Tallies::ThisWeek()) } };
}

/// What an invented player has done by this day of the month; `most` a day.
int SinceTheFirst(const Player& invented, int most)
{
    const int daysOfMonth = ServerTime::StartOf(ServerTime::Today()).Day();
    // The middle factor runs from 1 to 10 and is the same all month, so the figure grows day by
    // day and needs no storing. With a factor of 5 and `most` 3, the 12th of the month gives 12 *
    // 5 * 3 / 10 = 18.
    return daysOfMonth * ((invented.id * 7 + Tallies::ThisMonth()) % 10 + 1) * most / 10;
}

/// An invented player's longest one in the brawls of a day.
int StreakOf(const Player& invented, int day) { return (invented.id + day) % 7; }

/// What is used up stays listed until the next login.
int KindsOwned(const Player& player)
{
    return static_cast<int>(std::ranges::count_if(
        player.List("goods"), [](const ActionParam& stack) { return NumberOf(stack, "Counts") > 0; }));
}

// Must give the same answer when asked twice in one call, since OtherRanking sorts by it and then
// reads it again.
int ValueOf(Player& player, EOtherRankType kind)
{
    constexpr int kWinsADay = 3, kLikesADay = 1; // of the invented
    const int today = ServerTime::Today();
    Tallies& tallies = player.State<Tallies>();
    switch (kind) {
    case EOtherRankType::stage_Score:
        return player.IsInvented() ? player.Level() : HonorValues::StageStars(player);
    case EOtherRankType::formation_Power:
        return player.Power();
    case EOtherRankType::item_Types:
        return player.IsInvented() ? player.Level() + player.id % 23 : KindsOwned(player);
    case EOtherRankType::Month_Win_Counts:
        return player.IsInvented() ? SinceTheFirst(player, kWinsADay) : tallies.monthsWins.In(Tallies::ThisMonth());
    case EOtherRankType::Month_Popularity:
        return player.IsInvented() ? SinceTheFirst(player, kLikesADay) : tallies.monthsLikes.In(Tallies::ThisMonth());
    case EOtherRankType::Best_Score:
        return BestScoreOf(player);
    case EOtherRankType::LastDayWinStreak:
        // Asking for yesterday gives an invented player the number that he showed as today's the
        // day before. For a real one the tally is first moved on to today, so a day without brawls
        // leaves 0.
        return player.IsInvented() ? StreakOf(player, today - 1) : tallies.brawlStreak.Before(today);
    case EOtherRankType::TodayWinStreak:
        return !player.IsInvented()          ? tallies.brawlStreak.In(today)
            : Presence::WasHereToday(player) ? StreakOf(player, today)
                                             : 0;
    default:
        // Kinds without a case give a real player 0, which keeps him off the list, and an invented
        // one 0 to 40: id 10 and kind 9 make 90 % 41 = 8.
        return player.IsInvented() ? player.id * static_cast<int>(kind) % 41 : 0;
    }
}

ActionParam OtherRanking(Call& call)
{
    const int type = call.Int("rank_type");
    Require(type >= 1 && type <= static_cast<int>(EOtherRankType::superStage));
    const auto value = [type](Player& each) { return ValueOf(each, static_cast<EOtherRankType>(type)); };
    ActionParam::List entries;
    int ownPlace = 0;
    for (Player& each : BestFirst(call.realm, value)) {
        // Who has nothing isn't listed, and if that is the caller, his own place stays 0.
        if (value(each) > 0) {
            entries.push_back({ { "id", each.id }, { "name", each.Name() }, { "value", value(each) },
                { "region", PlaceOf(each) }, { "level", each.Level() } });
            // Read right after his entry was added, so the size of the list is his place, counted
            // from 1.
            ownPlace = each.id == call.Who().id ? static_cast<int>(entries.size()) : ownPlace;
        }
    }
    return { { "Children_1", entries }, { "rank_type", type }, { "my_score", value(call.Who()) },
        { "my_rank", ownPlace } };
}

ActionParam KeepRankGoods(Call& call)
{
    constexpr int kFirstPrice = 10, kMostRedraws = 20;
    RankHonours& own = call.Who().State<RankHonours>();
    const bool paid = call.Int("useMoney") > 0;
    if (paid) {
        // The price doubles with each redraw: 10, 20, 40 and so on. It is taken before the count
        // goes up, so the first costs 10.
        Rewards::Take(call.Who(), { { Rewards::kFreeDiamonds, kFirstPrice << own.redraws } });
        // The limit keeps the shifted price within an int: 10 << 20 is 10485760.
        own.redraws = std::min(own.redraws + 1, kMostRedraws);
    }
    // The client draws the goods. Without payment its choice is kept only while there is none yet;
    // after that it gets back the stored ones, so opening the shop again changes nothing.
    own.goods = paid || own.goods == "0,0,0" ? call.Text("ids") : own.goods;
    return { { "ids", own.goods }, { "rankShopChangeCounts", own.redraws } };
}

void PushGradeRewards(Player& player)
{
    ActionParam::List rewards;
    for (const DataRankStar& row : Rules::Rows<TableRankStar>()) {
        const auto id = static_cast<int>(row.id);
        rewards.push_back({ { "id", id }, { "isGet", player.State<RankHonours>().taken.contains(id) ? 1 : 0 } });
    }
    player.Push(2473, { { "rewards", rewards } });
}

void TakeAsVeteran(Player& player)
{
    // Rewards up to his grade count as taken, so that he doesn't find them all waiting.
    player.State<RankHonours>().taken
        = Veteran::Taken<TableRankStar>([&](const DataRankStar& row) { return row.groupId <= player.Int("grade_id"); });
}

ActionParam TakeGradeReward(Call& call)
{
    Player& player = call.Who();
    const DataRankStar& row = Need(Rules::Find<TableRankStar>(call.Int("rankStarId")));
    const auto below = Rules::Find<TableChampionConfig>(row.groupId - 1);
    // A grade is reached when the best score meets the mark of the grade below, so a later fall in
    // score costs no reward. The first grade has none below and is open to all, which is why it is
    // tested first.
    Require(row.groupId == 1 || (below && BestScoreOf(player) >= below->score_group_refer));
    // Comes after the check of the score, so a refused reward isn't marked as taken.
    Require(player.State<RankHonours>().taken.insert(static_cast<int>(row.id)).second);
    // Ids from 1001 to 1999 are opened as unit chests instead of being handed over as items.
    if (row.reward.at(0) > 1000 && row.reward[0] < 2000) {
        UnitChests::Open(call, row.reward[0]);
    } else {
        Rewards::Present(call, Rewards::FromTable({ row.reward }));
    }
    PushGradeRewards(player);
    return {};
}

}

void AddRankingAnswers(Answers& answers)
{
    answers.OnDeed(Deeds::kDuelFought) += CountFight;
    answers.OnDeed(Deeds::kDuelWon) += CountWin;
    answers.Add(2008, Championship);
    answers.Add(2083, [](Call& call) -> ActionParam { return { { "Children_1", GroupOf(call.realm, 0) } }; });
    answers.Add(2061, OtherRanking);
    answers.Add(2046, KeepRankGoods);
    answers.Add(2474, TakeGradeReward);
    answers.onTell += PushGradeRewards;
    answers.onVeteran += TakeAsVeteran;
    // The price starts at 10 again, while the goods stay as they are.
    answers.onNewDay += [](Player& player) { player.State<RankHonours>().redraws = 0; };
}
