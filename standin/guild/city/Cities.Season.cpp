/*
 * Runs the weekly season of the city war. The first request from a guild member starts a season,
 * and each request also sends the invented players into the rounds that have opened since. Step
 * then moves things along: it ends the season when the week turns, or lets invented rivals raid
 * players while fighting is on. The end pays out by the scores before it clears teams, scores and
 * likes. CitySeason holds the week and the number of rounds filled, and 0 rounds means that no
 * season is under way.
 */
#include "standin/guild/city/Cities.h"

#include "features/guild/city/CityWarCodes.h"
#include "standin/Openings.h"
#include "standin/Rules.h"
#include "standin/account/Presence.h"
#include "standin/social/chat/Mail.h"
#include "tables/guild/CityWarTables.h"

namespace {

struct CitySeason {
    static constexpr auto kSavedAs = "city season";
    void Keep(Keeper& keep) { keep(week, rounds, guildLikes); }

    int week = 0;
    int rounds = 0; // in so many the invented have taken their places; 0: nobody has asked for this season yet
    std::map<int, int> guildLikes;
};

/// It turns on Monday at 10:00.
int CityWeek() { return ServerTime::DayOf(ServerTime::Now().AddHours(5 - CityWarClock::kOpens)) / 7; }

/// Of the level, on the group's side of the map.
int CityOfGroup(int group, int level)
{
    constexpr int kSharedLevel = 6, kIdsOfGroup = 1000;
    // Level 6 is shared by two groups: 1 and 2 get owner 1, 3 and 4 get owner 2. Below it each
    // group has its own cities, so id 3002 belongs to group 3, and above it the group doesn't
    // matter.
    const int owner = level == kSharedLevel ? (group + 1) / 2 : group;
    const auto row = Rules::First<TableGVGCity>([=](const DataGVGCity& city) {
        return city.cityLevel == level
            && (level > kSharedLevel || static_cast<int>(city.cityId) / kIdsOfGroup == owner);
    });
    return row ? static_cast<int>(row->cityId) : 0;
}

/// Each round opens two levels, and the invented send a team into one of them. Every third territory stays a guard's.
void SendInvented(Realm& realm, int round)
{
    constexpr int kTeams = 3, kTopLevel = 7, kLeftFree = 3, kMostHours = 9;
    for (Player& player : realm.Players()) {
        if (!player.IsInvented() || player.GuildId() < 1) {
            continue;
        }
        // Round 0 gives levels 1 and 2, round 1 gives 3 and 4, and round 3 would give 7 and 8 but
        // stops at 7. Ids change sides in blocks of six: 0 to 5 take the lower level, 6 to 11 the
        // upper.
        const int level = std::min(2 * round + 1 + player.id / 6 % 2, kTopLevel);
        const int city = CityOfGroup(Cities::GroupOf(player.GuildId()), level), teamId = std::min(round + 1, kTeams);
        // Read again for each player, since the one before may just have taken a place.
        const auto holders = Cities::Holders(realm, city);
        int pos = 1;
        // With 1 and 2 held, 3 stays free and the team goes to 4.
        while (pos % kLeftFree == 0 || holders.contains(pos)) {
            ++pos;
        }
        // A place that yields no gold isn't taken, and the team stays where it was.
        if (Cities::YieldOf(city, pos, 1).gold > 0) {
            CityTeam& team = player.State<CityFighter>().teams[teamId];
            Cities::Move(player, teamId, city, pos);
            team.power = player.Power();
            // Sets the start back by 1 to 9 hours, so the teams don't all seem to have arrived
            // together; player 10 gets 2 hours.
            team.start = team.putBy = team.start.AddHours(-1 - player.id % kMostHours);
        }
    }
}

void PaySeason(Realm& realm)
{
    const auto groups = Cities::GroupScores(realm);
    for (Player& player : realm.Players()) {
        if (player.IsInvented() || player.GuildId() < 1 || !HasOpened(player, UnLockType::GVG)) {
            continue;
        }
        Mail::SendUntaken(player, "varo任务奖励", Cities::TakeMissions(player, CityWarCodes::kSeason));
        // Mission awards are paid even without a score, but the awards for group and city need
        // one.
        if (Cities::Score(player) == 0) {
            continue;
        }
        const auto found = std::ranges::find(groups, Cities::GroupOf(player.GuildId()), &std::pair<int, int>::first);
        // The place is the group's position in the list, so the first entry gets 1.
        const int place = static_cast<int>(found - groups.begin()) + 1;
        if (const auto award = Rules::Find<TableGVGGroupAward>(place)) {
            Mail::Send(player,
                { .title = "varo群岛奖励",
                    .text = Format("你们群岛的名次：\n{0}", place),
                    .items = Rewards::FromTable(award->awardList) });
        }
        for (const DataGVGCity& city : Rules::Rows<TableGVGCity>()) {
            const auto guilds = Cities::GuildScores(realm, static_cast<int>(city.cityId));
            if (city.cityLevel > 0 && !guilds.empty() && guilds[0].first == player.GuildId()) {
                Mail::Send(player,
                    { .title = "varo占城奖励",
                        .text = Format("你的俱乐部在这里得分最高：\n{0}", city.cityName),
                        .items = Rewards::FromTable(city.awardList) });
            }
        }
    }
}

void BeginSeason(Realm& realm)
{
    // Has to come first, because it reads the scores and missions that the loop clears.
    PaySeason(realm);
    for (Player& player : realm.Players()) {
        Cities::CallTeamsHome(player); // they keep what they haven't handed over yet
        player.State<CityFighter>().season = {};
        player.Push(2674, {});
    }
    realm.State<CitySeason>() = {};
}

/// Once a day a neighbour of another guild, the one nearest in strength, fights for a territory that was held for
/// hours.
void RaidOn(Player& player)
{
    constexpr double kPatience = 3; // hours
    for (const auto& [id, team] : Cities::Of(player).teams) {
        if (Cities::Level(team.city) < 1 || (ServerTime::Now() - team.start).TotalHours() < kPatience) {
            continue;
        }
        std::optional<Cities::Holder> rival;
        const auto distance = [&](const Cities::Holder& holder) { return std::abs(holder.team->power - team.power); };
        for (const auto& [pos, holder] : Cities::Holders(player.realm, team.city)) {
            // With a team of power 500, a rival of 450 is chosen over one of 560, as 50 is less
            // than 60. On a tie the first one found stays.
            if (holder.player->IsInvented() && Presence::IsAbout(*holder.player)
                && holder.player->GuildId() != player.GuildId() && (!rival || distance(holder) < distance(*rival))) {
                rival = holder;
            }
        }
        if (rival) {
            // Set only when a rival was found, so a day without one leaves the raid open for a
            // later step.
            player.State<CityFighter>().today.raided = true;
            const bool won = Cities::Beats(*rival->player, rival->teamId, Cities::Holder { &player, id, &team });
            if (won) {
                Cities::Move(*rival->player, rival->teamId, CityTeam::kNowhere, 0); // he leaves no place behind
            }
            Cities::Settle(*rival->player, rival->teamId, team.city, team.pos, won);
        }
        // Only the first team that has held its territory long enough is looked at, whether or not
        // it had a rival.
        return;
    }
}

}

Player& Cities::Asker(Call& call)
{
    Player& player = call.Who();
    Require(player.GuildId() > 0);
    CitySeason& season = call.realm.State<CitySeason>();
    if (season.rounds == 0) {
        season.week = CityWeek();
    }
    // Catches up in order: if the first request comes when rounds 0 to 2 are open, all three are
    // filled now.
    while (CityWarClock::IsRoundOpen(season.rounds, ServerTime::Now())) {
        SendInvented(call.realm, season.rounds++);
    }
    return player;
}

void Cities::Step(Realm& realm)
{
    const CitySeason& season = realm.State<CitySeason>();
    if (season.rounds == 0) {
        return;
    }
    // Done before the season can end, so it also reaches the teams that are about to be called
    // home.
    for (Player& player : realm.Players()) {
        PutByAtMidnight(player);
    }
    if (season.week != CityWeek()) {
        BeginSeason(realm);
        return;
    }
    const bool fighting = Phase() == GVGState::open || Phase() == GVGState::fire;
    for (Player& player : realm.Players()) {
        if (fighting && !player.IsInvented() && !Of(player).today.raided) {
            RaidOn(player);
        }
    }
}

// A guild without likes gets an entry of 0, and the caller can change the count through the
// reference.
int& Cities::GuildLikes(Realm& realm, int guildId) { return realm.State<CitySeason>().guildLikes[guildId]; }
