/*
 * Lists the map, manages teams and tickets, and runs the battles for territories. Quick fights and
 * played duels both read their request into a CityAssault, check phase and holder, and take a
 * ticket. They end in DecideAssault, which has Cities::Settle move the teams and then counts the
 * battle and gives the prize. A duel spans two requests, so its key is kept in CityFighter::duel
 * between them. A sweep moves no team and just counts victories over the guard. Events registered
 * at the end refill tickets and call teams home when their player leaves his guild.
 */
#include "families/CityWarAnswers.h"

#include "base/Json.h"
#include "features/guild/city/CityWarCodes.h"
#include "standin/Rules.h"
#include "standin/guild/city/Cities.h"
#include "standin/guild/club/Guilds.h"
#include "standin/ranks/Standings.h"
#include "standin/role/Place.h"
#include "tables/guild/CityWarTables.h"

#include <nlohmann/json.hpp>

// The map, teams and battles of the city war.

namespace {

constexpr int kTicketsADay = 20173, kTicketPrices = 20174, kTeamBattles = 20175; // settings

ActionParam ListCities(Call& call)
{
    const Player& player = Cities::Asker(call);
    ActionParam::List cities;
    for (const DataGVGCity& row : Rules::Rows<TableGVGCity>()) {
        if (row.cityLevel < 1) {
            continue;
        }
        const auto id = static_cast<int>(row.cityId);
        int own = 0, mates = 0, others = 0;
        for (const auto& [pos, holder] : Cities::Holders(call.realm, id)) {
            // His own places are tested first, as they would match his guild too.
            ++(holder.player == &player ? own : holder.player->GuildId() == player.GuildId() ? mates : others);
        }
        // The city is shown under the guild that leads in score, whoever holds its territories
        // now. With an empty ranking, guild and group are 0.
        const auto ranking = Cities::GuildScores(call.realm, id);
        const auto guild = ranking.empty() ? nullptr : Guilds::Find(call.realm, ranking[0].first);
        cities.push_back({ { "cityId", id }, { "group", guild ? Cities::GroupOf(guild->id) : 0 },
            { "guildId", guild ? guild->id : 0 }, { "guildName", guild ? guild->name : "" }, { "myPosCount", own },
            { "guildPosCount", mates }, { "enemyPosCount", others } });
    }
    return { { "cities", cities } };
}

ActionParam ListTerritories(Call& call)
{
    Cities::Asker(call);
    const int city = call.Int("cityId");
    ActionParam::List mines, history;
    // Guilds that hold a place here now. One that has a score in the city but isn't among them is
    // marked as having given up.
    std::set<int> present;
    for (const auto& [pos, holder] : Cities::Holders(call.realm, city)) {
        const Player& player = *holder.player;
        present.insert(player.GuildId());
        mines.push_back({ { "posId", pos }, { "group", Cities::GroupOf(player.GuildId()) }, { "userId", player.id },
            { "name", player.Name() }, { "roleId", std::max(player.Int("leadClothesId"), 1) },
            { "titleId", player.Int("leadTitleId") }, { "guildId", player.GuildId() },
            { "guildIcon", player.Int("guildMedalId") }, { "guildName", player.Text("guildName") },
            { "sumGold", holder.team->gold }, { "sumScore", holder.team->score }, { "startTime", holder.team->start },
            { "changeTime", holder.team->EarnsSince() } });
    }
    for (const auto& [id, score] : Cities::GuildScores(call.realm, city)) {
        if (const auto guild = Guilds::Find(call.realm, id); guild && Cities::Level(city) > 0) {
            history.push_back({ { "group", Cities::GroupOf(id) }, { "guildId", id }, { "guildName", guild->name },
                { "histroyScore", score }, { "isGiveUp", int { !present.contains(id) } } });
        }
    }
    return { { "cityId", city }, { "mines", mines }, { "history", history } };
}

ActionParam ShowHolder(Call& call)
{
    Cities::Asker(call);
    ActionParam reply { { "cityId", call.Int("cityId") }, { "posId", call.Int("posId") } };
    // Without a holder the reply keeps to city and position.
    if (const auto holder = Cities::HolderOf(call.realm, call.Int("cityId"), call.Int("posId"))) {
        reply.Set("userId", holder->player->id);
        reply.Set("power", holder->team->power);
        reply.Set("formation", holder->team->formation.empty() ? holder->player->Formation() : holder->team->formation);
        reply.Set("teamId", holder->teamId);
    }
    return reply;
}

// Teams

void SetCityTeams(Call& call)
{
    CityFighter& fighter = call.Who().State<CityFighter>();
    const auto ids = Text::Split(call.Text("team"), "&"), powers = Text::Split(call.Text("power"), "&");
    const auto formations = Text::Split(call.Text("param", 12 * Call::kLongestText), "&");
    // The three lists run in parallel: entry i of each belongs to the same team.
    Require(ids.size() == powers.size() && ids.size() == formations.size());
    // A copy, so a team refused halfway leaves the saved ones as they were.
    auto teams = fighter.teams;
    for (size_t i = 0; i < ids.size(); ++i) {
        const int id = NumberOr(ids[i]);
        // Team 2 needs the battles in entry 0 of the setting, team 3 those in entry 1. An id below
        // 1 gets 0 here and is refused.
        const int battles = id >= 2 ? Rules::Setting(kTeamBattles, static_cast<size_t>(id - 2)) : 0;
        Require(id == 1 || (battles > 0 && fighter.battles >= battles));
        Require(formations[i].size() <= Call::kLongestText && !ReadJson<nlohmann::json>(formations[i]).is_discarded());
        // A new team has no start yet, so without putBy its EarnsSince would lie far in the past.
        // One that exists keeps its place and takings.
        CityTeam& team = teams.try_emplace(id, CityTeam { .putBy = ServerTime::Now() }).first->second;
        team.power = std::max(NumberOr(powers[i]), 0);
        team.formation = formations[i];
    }
    // The teams are new objects from here on, so pointers taken earlier, such as those in a
    // Holder, no longer hold.
    fighter.teams = std::move(teams);
}

/// One team's takings, or with 0 those of all. One that has only just come waits for its own.
void CollectTakings(Call& call, int teamId)
{
    constexpr int kShortestHold = 20178;
    Player& player = call.Who();
    int gold = 0;
    for (auto& [id, team] : player.State<CityFighter>().teams) {
        // Collecting restarts the clock, so this is also the shortest time between two collections
        // from a place. A team at kNowhere has a start long ago and can hand over what it brought
        // home.
        if ((teamId != 0 && id != teamId)
            || (ServerTime::Now() - team.start).TotalSeconds() < Rules::Setting(kShortestHold)) {
            continue;
        }
        // Has to come before the gold is emptied, as it adds the latest earnings. The place stays
        // the same, so the mates' sums aren't touched.
        Cities::Move(player, id, team.city, team.pos);
        gold += std::exchange(team.gold, 0);
        // Nothing is lost, since PutBy has added the score to the season too.
        team.score = 0;
    }
    if (gold > 0) {
        Rewards::Present(call, { { CityWarCodes::kGoldItem, gold } });
    }
}

/// The safe area pays by the highest level of city in which he has won.
int SafeAreaOf(const Player& player)
{
    int level = 1;
    for (const auto& [city, pos] : Cities::Passes(player)) {
        level = std::max(level, Cities::Level(city));
    }
    // With 3 as the highest level this is 5001 + 3 - 1 = 5003.
    return CityTeam::kSafeArea + level - 1;
}

ActionParam ChangeTeams(Call& call)
{
    using namespace CityWarCodes;
    constexpr int kSafePlace = 21; // its ratio is 1
    Player& player = Cities::Asker(call);
    const int type = call.Int("type"), id = call.Int("team");
    const auto& teams = Cities::Of(player).teams;
    // Once he has teams, kFirstTeam changes nothing and is answered like a fetch.
    if (type == kSetTeams || (type == kFirstTeam && teams.empty())) {
        SetCityTeams(call);
    } else if (type == kCollectAll) {
        CollectTakings(call, 0);
    } else if (type != kFetchTeams && type != kFirstTeam) {
        Require(teams.contains(id));
        if (type == kCollect) {
            CollectTakings(call, id);
        } else if (type == kAbandon) {
            Cities::Move(player, id, CityTeam::kNowhere, 0);
        } else {
            // A team that holds a place must abandon it first. Types not named above are refused
            // here as well.
            Require(type == kEnterSafeArea && teams.at(id).city == CityTeam::kNowhere);
            Cities::Move(player, id, SafeAreaOf(player), kSafePlace);
        }
    }
    return Cities::Teams(player, type);
}

ActionParam BuyTickets(Call& call)
{
    Player& player = call.Who();
    CityFighter& fighter = player.State<CityFighter>();
    const int count = call.Int("count");
    int price = 0;
    for (int i = 0; i < count; ++i) {
        // The price rises or falls with what he has bought today: after 2 tickets, two more cost
        // entries 2 and 3. An entry of 0 refuses the whole purchase before anything is paid.
        const int next = Rules::Setting(kTicketPrices, static_cast<size_t>(fighter.today.bought + i));
        Require(next > 0);
        price += next;
    }
    if (count > 0) {
        Rewards::Take(player, { { Rewards::kPaidDiamonds, price } });
        fighter.today.bought += count;
        fighter.tickets += count;
        // Counted apart, so that RefillTickets can carry unused ones over to the next day.
        fighter.extra += count;
    }
    return Cities::Tickets(player);
}

// Battles

struct CityAssault {
    // These numbers go into the replies as they are. kNone must stay 0, since the duel's two steps
    // test the obstacle as a condition.
    enum Obstacle { kNone, kTruce, kChanged, kTired };

    explicit CityAssault(Call& call)
        : player(Cities::Asker(call))
        , city(call.Int("cityId"))
        , pos(call.Int("posId"))
        , teamId(call.Int("formationID"))
        , enemyId(call.Int("enemyUserId"))
        , holder(Cities::HolderOf(call.realm, city, pos))
    {
        Require(Cities::Of(player).teams.contains(teamId) && enemyId != player.id);
    }

    Obstacle Check() const
    {
        // In `prepare` no place can be attacked, in `protect` only one without a holder.
        if (Cities::Phase() == GVGState::prepare || (holder && Cities::Phase() == GVGState::protect)) {
            return kTruce;
        }
        // The request names the enemy that was shown, 0 for the guard. If that was player 7 and
        // player 9 holds the place by now, this gives kChanged.
        return enemyId == (holder ? holder->player->id : 0) ? kNone : kChanged;
    }
    std::vector<int> Key() const { return { city, pos, teamId, enemyId }; }

    Player& player;
    const int city, pos, teamId, enemyId;
    // Members are set up in the order in which they are declared, and this one needs city and pos,
    // so it must stay below them.
    const std::optional<Cities::Holder> holder;
};

/// Counts battles that are paid for, and gives the prize of those won.
Cities::Yield CountCityBattles(Player& player, int city, int pos, bool won, int times = 1)
{
    // The score is booked here, but the gold isn't: the caller has to give it. He must also have
    // taken the tickets before, since their number is pushed below.
    const Cities::Yield one = won ? Cities::PrizeOf(city, pos) : Cities::Yield();
    const Cities::Yield prize { times * one.gold, times * one.score };
    CityFighter& fighter = player.State<CityFighter>();
    // This total opens further teams in SetCityTeams; today's count serves the daily missions.
    fighter.battles += times;
    fighter.today.battles += times;
    if (won) {
        fighter.season.scores[city] += prize.score;
    }
    player.Did(Cities::kFought, times, won);
    player.Push(2657, Cities::Tickets(player));
    return prize;
}

Cities::Yield DecideAssault(const CityAssault& assault, bool won)
{
    Player& player = assault.player;
    // Comes first, so that the passes and teams pushed below show the new state.
    Cities::Settle(player, assault.teamId, assault.city, assault.pos, won);
    const Cities::Yield prize = CountCityBattles(player, assault.city, assault.pos, won);
    if (won) {
        Rewards::Give(player, { { CityWarCodes::kGoldItem, prize.gold } });
    }
    player.Push(2663, Cities::PassList(player));
    player.Push(2662, Cities::Teams(player, CityWarCodes::kSetTeams));
    return prize;
}

ActionParam FightQuickly(Call& call)
{
    const CityAssault assault(call);
    CityFighter& fighter = assault.player.State<CityFighter>();
    if (assault.Check() != CityAssault::kNone) {
        // 2 stands for a fight that didn't take place; it costs no ticket.
        return { { "cityId", assault.city }, { "isWin", 2 } };
    }
    Require(fighter.tickets > 0 && Cities::MayAttack(assault.player, assault.city, assault.pos));
    --fighter.tickets;
    const auto& holder = assault.holder;
    const bool won = Cities::Beats(assault.player, assault.teamId, holder);
    const Cities::Yield prize = DecideAssault(assault, won);
    return { { "cityId", assault.city }, { "enemyIcon", holder ? holder->player->Icon() : "" },
        { "enemyHeadframe", holder ? holder->player->Frame() : 0 }, { "isWin", int { won } },
        { "goldCount", prize.gold }, { "scoreCount", prize.score } };
}

ActionParam BeginCityDuel(Call& call)
{
    constexpr int kGuardLevel = 10;
    const CityAssault assault(call);
    CityFighter& fighter = assault.player.State<CityFighter>();
    // A lack of tickets is reported before the state of the place. Any obstacle ends the request
    // before a ticket is taken.
    if (const auto obstacle = fighter.tickets < 1 ? CityAssault::kTired : assault.Check()) {
        return { { "errorCodeInt", int { obstacle } } };
    }
    Require(Cities::MayAttack(assault.player, assault.city, assault.pos));
    --fighter.tickets;
    // Remembers what the ticket was paid for; EndCityDuel takes a result for this key alone. A new
    // duel replaces the last key.
    fighter.duel = assault.Key();
    assault.player.Push(2657, Cities::Tickets(assault.player));
    const int key = call.realm.Draw(1, 1'000'000);
    if (!assault.holder) {
        return { { "battle_key", key }, { "role_level", kGuardLevel }, { "role_icon", "animal_icon_mini_01" } };
    }
    const Player& enemy = *assault.holder->player;
    return { { "battle_key", key }, { "role_province", PlaceOf(enemy) }, { "role_level", enemy.Level() },
        { "role_icon", enemy.Icon() }, { "role_head_frame_id", enemy.Frame() }, { "role_top_rank", TopRankOf(enemy) },
        { "role_grade_id", enemy.Int("grade_id") } };
}

ActionParam EndCityDuel(Call& call)
{
    const CityAssault assault(call);
    CityFighter& fighter = assault.player.State<CityFighter>();
    const bool won = call.Int("bWin") > 0;
    // An empty key means that the duel was settled before, so a repeated request gets the saved
    // reply and doesn't count twice.
    if (fighter.duel.empty()) {
        return fighter.settled; // it is told again
    }
    Require(fighter.duel == assault.Key());
    fighter.duel.clear();
    // The holder or the phase may have changed while they fought. Then the ticket comes back, and
    // the result touches no place, score or count.
    if (const auto obstacle = assault.Check()) {
        ++fighter.tickets;
        assault.player.Push(2657, Cities::Tickets(assault.player));
        return fighter.settled = { { "win", int { won } }, { "status", int { obstacle } } };
    }
    const Cities::Yield prize = DecideAssault(assault, won); // the settlement reads the two sums as score and gold
    return fighter.settled = { { "win", int { won } }, { "extraMoney", prize.score }, { "extraDiamonds", prize.gold } };
}

/// It brings the prizes; no team moves.
ActionParam SweepGuard(Call& call)
{
    Player& player = Cities::Asker(call);
    CityFighter& fighter = player.State<CityFighter>();
    const int city = call.Int("cityId"), pos = call.Int("posId");
    // Open only where the guard stands, and only with enough tickets for the full number of
    // battles.
    Require(Cities::Phase() != GVGState::prepare && fighter.tickets >= CityWarCodes::kSweepTickets
        && Cities::MayAttack(player, city, pos) && !Cities::HolderOf(call.realm, city, pos));
    fighter.tickets -= CityWarCodes::kSweepTickets;
    const Cities::Yield prize = CountCityBattles(player, city, pos, true, CityWarCodes::kSweepTickets);
    // The score was booked by CountCityBattles, so just the gold is given here, while the pop-up
    // shows both.
    Rewards::Give(player, { { CityWarCodes::kGoldItem, prize.gold } });
    call.PushAfter(
        2031, Rewards::InPopUp({ { CityWarCodes::kGoldItem, prize.gold }, { CityWarCodes::kScoreItem, prize.score } }));
    return {};
}

void RefillTickets(Player& player)
{
    if (!player.IsInvented()) {
        CityFighter& fighter = player.State<CityFighter>();
        // With 5 tickets a day and 3 bought, 2 left over count as bought: extra becomes 2, and the
        // new day starts with 7.
        fighter.extra = std::min(fighter.extra, fighter.tickets); // the day's own are used first
        fighter.today = {};
        // A larger stock isn't cut, as likes bring tickets too: 10 with extra 0 stay 10.
        fighter.tickets = std::max(fighter.tickets, Rules::Setting(kTicketsADay) + fighter.extra);
    }
}

}

void AddCityWarAnswers(Answers& answers)
{
    answers.Add(2657, BuyTickets);
    answers.Add(2658, ListCities);
    answers.Add(2659, ListTerritories);
    answers.Add(2660, ShowHolder);
    answers.Add(2661, FightQuickly);
    answers.Add(2662, ChangeTeams);
    answers.Add(2663, [](Call& call) { return Cities::PassList(call.Who()); });
    answers.Add(2671, BeginCityDuel);
    answers.Add(2672, EndCityDuel);
    answers.Add(6013, SweepGuard);
    answers.onSecond += Cities::Step;
    // The places are given up, but Move leaves what the teams have put by with them, to be
    // collected later.
    answers.OnDeed(Guilds::kLeaves) += [](Player& player, int, int) { Cities::CallTeamsHome(player); };
    answers.onNewPlayer += [](Player& player) { player.State<CityFighter>().tickets = Rules::Setting(kTicketsADay); };
    // SetCityTeams reads this count when it decides on further teams.
    answers.onVeteran += [](Player& player) { player.State<CityFighter>().battles = Rules::Setting(kTeamBattles); };
    answers.onNewDay += RefillTickets;
    answers.onTell += [](Player& player) {
        player.Push(2657, Cities::Tickets(player));
        if (Guilds::Of(player)) {
            player.Push(2662, Cities::Teams(player, CityWarCodes::kSetTeams));
            player.Push(2663, Cities::PassList(player)); // a season may have ended
        }
    };
}
