/*
 * Works out who holds which territory, what teams earn, who may attack, and what a fight changes.
 * Nothing is stored by territory: holders and rankings are read afresh from the CityFighter states
 * of the players. Income is computed from a team's clock when asked for, and PutBy turns it into
 * saved sums. As it depends on how many guild mates stand in the district, Move puts by for both
 * districts before it changes a place. Settle turns the result of a fight into such moves, passes
 * and log entries.
 */
#include "standin/guild/city/Cities.h"

#include "base/Json.h"
#include "features/guild/city/CityWarCodes.h"
#include "features/guild/city/CityWarOdds.h"
#include "standin/Rules.h"
#include "standin/guild/club/Guilds.h"
#include "tables/ClientConfigTables.h"
#include "tables/battle/MatchingTables.h"
#include "tables/guild/CityWarTables.h"

#include <nlohmann/json.hpp>

namespace {

struct TerritoryRule {
    float ratio = 0; // 0: the city has no such territory
    // Read by MayAttack as a level of city and the worst position there that still counts. A first
    // number below 1 asks for nothing.
    Ints limit;
};

/// Cities of level 0 yield as those of level 1.
TerritoryRule RuleOf(int city, int pos)
{
    // An unknown position gives ratio 0 and an empty limit, so the ratio has to be tested before
    // the limit is read.
    const auto row = Rules::Find<TableGVGMine>(pos);
    if (!row) {
        return {};
    }
    const TerritoryRule levels[] = { { row->mineRatio_1, row->mineLimit_1 }, { row->mineRatio_2, row->mineLimit_2 },
        { row->mineRatio_3, row->mineLimit_3 }, { row->mineRatio_4, row->mineLimit_4 },
        { row->mineRatio_5, row->mineLimit_5 }, { row->mineRatio_6, row->mineLimit_6 },
        { row->mineRatio_7, row->mineLimit_7 } };
    // Level 3 takes levels[2]; a level above 7 takes the last entry.
    return levels[std::clamp<int>(Cities::Level(city), 1, std::size(levels)) - 1];
}

/// For so many of one guild in a district.
double DistrictBonus(int64_t members)
{
    constexpr int kTiers = 20176;
    double bonus = 0;
    const auto row = Rules::Find<TableClientConfig>(kTiers);
    // The last tier reached wins, so they must stand in rising order: with "2,0.1;4,0.2" three
    // members get 0.1 and five get 0.2.
    for (const std::string& tier : Text::Split(row ? row->value : "", ";", true)) {
        if (const auto cells = Text::Split(tier, ","); cells.size() == 2 && NumberOr(cells[0]) <= members) {
            bonus = NumberOr<float>(cells[1]);
        }
    }
    return bonus;
}

struct TeamOfMate {
    Player& player;
    CityTeam& team;
};

/// Those of his guild, his own too.
std::vector<TeamOfMate> TeamsInDistrict(const Player& player, int city, int pos)
{
    std::vector<TeamOfMate> teams;
    const Maybe<Guild> guild = Guilds::Of(player);
    // The list is then empty, and Earned looks up the bonus for 0 members.
    if (!guild || Cities::Level(city) < 1) {
        return teams;
    }
    for (Player& mate : Guilds::Members(player.realm, *guild)) {
        for (auto& [number, team] : mate.State<CityFighter>().teams) {
            if (team.city == city && CityWarCodes::DistrictOf(team.pos) == CityWarCodes::DistrictOf(pos)) {
                teams.push_back({ mate, team });
            }
        }
    }
    return teams;
}

void PutBy(Player& player, CityTeam& team, DateTime until)
{
    // Has to come before putBy is set, since Earned counts from EarnsSince, which putBy moves
    // forward.
    const Cities::Yield earned = Cities::Earned(player, team, until);
    player.State<CityFighter>().season.scores[team.city] += earned.score;
    team.gold += earned.gold;
    team.score += earned.score;
    team.putBy = until;
}

/// Before their number changes, and with it what each earns.
void PutByInDistrict(const Player& player, int city, int pos)
{
    // Earned applies the present number of mates to the whole span since the last time. If a third
    // mate came first, hours spent by two would be paid with the bonus for three.
    for (const auto& [mate, team] : TeamsInDistrict(player, city, pos)) {
        PutBy(mate, team, ServerTime::Now());
        if (&mate != &player) {
            mate.Push(2662, Cities::Teams(mate, CityWarCodes::kSetTeams));
        }
    }
}

float Root(int setting)
{
    const auto row = Rules::Find<TableClientConfig>(setting);
    return row ? NumberOr<float>(row->value) : 0;
}

/// A beast that goes with the team raises it.
float MoraleOf(const Player& player, int teamId, const CityTeam& team)
{
    constexpr int kBase = 30160, kOfBeasts = 5;
    float morale = Root(kBase);
    const auto formation = ReadJson<nlohmann::json>(team.formation.empty() ? player.Formation() : team.formation);
    for (const auto& beast :
        formation.is_object() ? formation.value("beastList", nlohmann::json::array()) : nlohmann::json()) {
        const auto row = Rules::First<TableInhibit>([&](const DataInhibit& inhibit) {
            return inhibit.Type == kOfBeasts && inhibit.Item == beast.value("TypeID", 0);
        });
        // Star is an index: Star 2 adds Value[2], the third value. A star past the end adds
        // nothing, nor does a beast whose SubId is another team.
        const auto star = beast.value("Star", size_t { 0 });
        if (row && beast.value("SubId", 0) == teamId && star < row->Value.size()) {
            morale += static_cast<float>(row->Value[star]);
        }
    }
    return morale;
}

std::vector<std::pair<int, int>> BestFirst(const std::map<int, int>& scores)
{
    std::vector<std::pair<int, int>> ranking(scores.begin(), scores.end());
    // The map hands over its ids in rising order and the sort is stable, so equal scores stay by
    // id: 3:50, 7:80, 9:50 become 7, 3, 9.
    std::ranges::stable_sort(ranking, std::greater(), &std::pair<int, int>::second);
    return ranking;
}

void NoteFight(std::vector<CityFighter::Fight>& log, const Player& other, bool won, int power)
{
    constexpr size_t kKept = 50;
    // New fights go to the end, so the one dropped is the oldest.
    if (log.size() >= kKept) {
        log.erase(log.begin());
    }
    log.push_back({ other.id, won, ServerTime::Now(), power });
}

}

int Cities::Level(int city)
{
    // An unknown city counts as level 0, so a check for level 1 refuses it too.
    const auto row = Rules::Find<TableGVGCity>(city);
    return row ? row->cityLevel : 0;
}

// The pointers lead into the players' states and hold only while the team stays in its map. Below
// level 1 nobody counts as holder, so teams can share a position there.
std::map<int, Cities::Holder> Cities::Holders(Realm& realm, int city)
{
    std::map<int, Holder> holders;
    if (Level(city) < 1) {
        return holders;
    }
    for (Player& player : realm.Players()) {
        for (const auto& [id, team] : Of(player).teams) {
            if (team.city == city) {
                holders[team.pos] = { &player, id, &team };
            }
        }
    }
    return holders;
}

std::optional<Cities::Holder> Cities::HolderOf(Realm& realm, int city, int pos)
{
    const auto holders = Holders(realm, city);
    return holders.contains(pos) ? std::optional(holders.at(pos)) : std::nullopt;
}

std::map<int, int> Cities::Passes(const Player& player)
{
    constexpr int kIdsOfGroup = 1000;
    // A copy, so the camp's pass isn't saved and follows the guild. Guild 6 is in group (6 - 1) %
    // 4 + 1 = 2, which gives city 2001, position 1.
    std::map<int, int> passes = Of(player).season.passes;
    passes[GroupOf(player.GuildId()) * kIdsOfGroup + 1] = 1;
    return passes;
}

bool Cities::MayAttack(const Player& player, int city, int pos)
{
    const auto row = Rules::Find<TableGVGCity>(city);
    const TerritoryRule rule = RuleOf(city, pos);
    // Must return before the limits are read below: for an unknown position the limit is empty,
    // and at() would throw.
    if (!row || row->cityLevel < 1 || rule.ratio <= 0
        || !CityWarClock::IsRoundOpen(row->unlockRound, ServerTime::Now())) {
        return false;
    }
    const auto passes = Passes(player);
    // Lower positions are better. An entry names a city and the worst position that opens this
    // one: with 2001 and 3 a pass at 2 will do, one at 4 won't. One fitting entry is enough.
    const bool reached = std::ranges::any_of(row->limitList,
        [&](const Ints& limit) { return passes.contains(limit.at(0)) && passes.at(limit[0]) <= limit.at(1); });
    // The territory may also ask for a pass in some city of a given level. In the phase `fire`
    // this second demand falls away, the first doesn't.
    return reached
        && (Phase() == GVGState::fire || rule.limit.at(0) < 1 || std::ranges::any_of(passes, [&](const auto& pass) {
               return Level(pass.first) == rule.limit[0] && pass.second <= rule.limit.at(1);
           }));
}

Cities::Yield Cities::YieldOf(int city, int pos, double hours)
{
    const auto row = Rules::Find<TableGVGCity>(city);
    // 2 hours at ratio 1.5 make a share of 3, so a base of 100 yields 300.
    const double share = hours * RuleOf(city, pos).ratio;
    return row ? Yield { ToInt(share * row->baseGold), ToInt(share * row->baseScore) } : Yield();
}

Cities::Yield Cities::PrizeOf(int city, int pos)
{
    constexpr int kVictorySeconds = 20177; // a setting
    const auto row = Rules::Find<TableGVGCity>(city);
    // 1800 seconds become 0.5 hours.
    const float hours = static_cast<float>(Rules::Setting(kVictorySeconds)) / 3600;
    const Ints prize = TableGVGMine::AwardOf(
        Need(row), RuleOf(city, pos).ratio, Need(Rules::Find<TableGVGMine>(pos)).ScoreRate, hours);
    return { prize[0], prize[1] };
}

Cities::Yield Cities::Earned(Player& player, const CityTeam& team, DateTime until)
{
    const double hours = CityWarClock::EarningHours(team.start, team.EarnsSince(), until);
    // The bonus lengthens the time: 4 hours with a bonus of 0.5 pay as 6.
    const size_t mates = TeamsInDistrict(player, team.city, team.pos).size();
    return YieldOf(team.city, team.pos, hours * (1 + DistrictBonus(static_cast<int64_t>(mates))));
}

std::map<int, int> Cities::Scores(Player& player)
{
    // A copy again: what isn't put by yet is added for the answer, and the saved state stays as it
    // is.
    std::map<int, int> scores = Of(player).season.scores;
    for (const auto& [id, team] : Of(player).teams) {
        scores[team.city] += Earned(player, team).score;
    }
    return scores;
}

int Cities::Score(Player& player)
{
    int sum = 0;
    for (const auto& [city, score] : Scores(player)) {
        sum += score;
    }
    return sum;
}

std::vector<std::pair<int, int>> Cities::GuildScores(Realm& realm, int city)
{
    std::map<int, int> guilds;
    for (Player& player : realm.Players()) {
        const CityFighter& fighter = Of(player);
        // One member with a score or a team there is enough to list the guild, even with a sum of
        // 0.
        const bool takesPart = city == 0 || fighter.season.scores.contains(city)
            || std::ranges::any_of(fighter.teams, [=](const auto& team) { return team.second.city == city; });
        if (player.GuildId() > 0 && takesPart) {
            guilds[player.GuildId()] += city == 0 ? Score(player) : Scores(player)[city];
        }
    }
    return BestFirst(guilds);
}

std::vector<std::pair<int, int>> Cities::GroupScores(Realm& realm)
{
    std::map<int, int> groups;
    for (const auto& [guild, score] : GuildScores(realm)) {
        groups[GroupOf(guild)] += score;
    }
    return BestFirst(groups);
}

int Cities::GuildScore(Player& player)
{
    const auto guilds = GuildScores(player.realm);
    const auto own = std::ranges::find(guilds, player.GuildId(), &std::pair<int, int>::first);
    return own == guilds.end() ? 0 : own->second;
}

bool Cities::TryTakeMission(Player& player, const DataGVGMission& mission)
{
    CityFighter& fighter = player.State<CityFighter>();
    const bool daily = mission.missionType == CityWarCodes::kDaily;
    // The order matters: insert runs only when the count is reached, so an unfinished mission
    // stays open, and it yields false for one already in the set. A daily mission with parameter 5
    // needs five battles today; others go by the guild's score.
    return (daily ? fighter.today.battles : GuildScore(player)) >= mission.missionParam
        && (daily ? fighter.today.missions : fighter.season.missions)
               .insert(static_cast<int>(mission.missionId))
               .second;
}

Rewards::Items Cities::TakeMissions(Player& player, int type)
{
    Rewards::Items awards;
    // Nothing is handed out here, though the missions count as taken, so the caller must give what
    // is returned. Daily ones have to be taken before `today` is cleared.
    for (const DataGVGMission& mission : Rules::Rows<TableGVGMission>()) {
        if (mission.missionType == type && TryTakeMission(player, mission)) {
            Rewards::Add(awards, Rewards::FromTable(mission.awardList));
        }
    }
    return awards;
}

void Cities::Move(Player& player, int teamId, int city, int pos)
{
    CityTeam& team = player.State<CityFighter>().teams.at(teamId);
    // Needed for the team itself, as TeamsInDistrict leaves it out without a guild or below level
    // 1.
    PutBy(player, team, ServerTime::Now());
    // Both districts are counted up to now while the old numbers still hold. A move to the same
    // place changes no number, so it only renews the start.
    if (std::pair(team.city, team.pos) != std::pair(city, pos)) {
        PutByInDistrict(player, team.city, team.pos);
        PutByInDistrict(player, city, pos);
    }
    team.city = city;
    team.pos = pos;
    team.start = city == CityTeam::kNowhere ? DateTime() : ServerTime::Now();
}

void Cities::CallTeamsHome(Player& player)
{
    // Move changes teams in place and neither adds nor removes one, so the loop stays valid.
    for (const auto& [id, team] : Of(player).teams) {
        if (team.city != CityTeam::kNowhere) {
            Move(player, id, CityTeam::kNowhere, 0);
        }
    }
}

void Cities::PutByAtMidnight(Player& player)
{
    const DateTime today = ServerTime::Now().Date();
    const auto isBehind = [=](const auto& entry) { return entry.second.EarnsSince() < today; };
    if (std::ranges::none_of(Of(player).teams, isBehind)) {
        return;
    }
    for (auto& [id, team] : player.State<CityFighter>().teams) {
        // A team last put by on Monday at 20:00 and seen on Thursday is put by up to Tuesday 0:00,
        // then up to Thursday 0:00.
        if (const DateTime day = team.EarnsSince().Date(); day < today) {
            PutBy(player, team, day.AddDays(1));
            PutBy(player, team, today); // it earns for a day only
        }
    }
    if (Guilds::Of(player)) {
        player.Push(2662, Teams(player, CityWarCodes::kSetTeams));
    }
}

int Cities::WinPercent(const Player& attacker, int teamId, const Holder& defender)
{
    constexpr int kMoraleRoot = 30158, kPowerRoot = 30159; // settings
    const CityTeam &team = Of(attacker).teams.at(teamId), &enemy = *defender.team;
    // Looked up by the weaker of the two powers, so it is the same whichever side attacks.
    const float share = TableInhibitTable_Percent::ValueIn(
        Rules::Rows<TableInhibitTable_Percent>(), static_cast<float>(std::min(team.power, enemy.power)));
    return CityWarOdds::Between({ team.power, MoraleOf(attacker, teamId, team) },
        { enemy.power, MoraleOf(*defender.player, defender.teamId, enemy) },
        { share, Root(kMoraleRoot), Root(kPowerRoot) })
        .WinPercent();
}

bool Cities::Beats(const Player& attacker, int teamId, const std::optional<Holder>& defender)
{
    // At 30 percent a draw of 30 or less wins. Against the guard nothing is drawn, and equal power
    // is enough.
    return defender ? attacker.realm.Draw(1, 100) <= WinPercent(attacker, teamId, *defender)
                    : Of(attacker).teams.at(teamId).power >= CityWarCodes::kGuardPower;
}

/// A winner moves only to a better place, and then leaves his old one to the loser, unless it is the decisive hour.
void Cities::Settle(Player& attacker, int teamId, int city, int pos, bool won)
{
    CityFighter& fighter = attacker.State<CityFighter>();
    // A copy, since Move overwrites the place that the loser may get.
    const CityTeam before = fighter.teams.at(teamId);
    // Level counts first, then the lower position. From level 2, position 5, both level 2,
    // position 3 and level 3, position 20 are a rise.
    const bool rises = std::pair(Level(city), -pos) > std::pair(Level(before.city), -before.pos);
    const std::optional<Holder> holder = HolderOf(attacker.realm, city, pos);
    // The loser leaves first, so the two teams don't hold the place together. If the winner
    // doesn't rise, it is left empty.
    if (holder && won) {
        Move(*holder->player, holder->teamId, CityTeam::kNowhere, 0);
    }
    if (won) {
        // Keeps the lowest position: a win at 7 and then at 4 leaves 4, and a later 9 changes
        // nothing.
        int& best = fighter.season.passes.try_emplace(city, pos).first->second;
        best = std::min(best, pos);
    }
    if (won && rises) {
        Move(attacker, teamId, city, pos);
    }
    if (!holder) {
        return;
    }
    Player& defender = *holder->player;
    // The attacker has left his old place by now, so it is free. Otherwise the loser stays at
    // kNowhere.
    if (won && rises && Level(before.city) >= 1 && Phase() != GVGState::fire) {
        Move(defender, holder->teamId, before.city, before.pos);
    }
    NoteFight(fighter.season.attacks, defender, won, holder->team->power);
    CityFighter::Season& season = defender.State<CityFighter>().season;
    // Each log tells the fight from its owner's side, hence the negation.
    NoteFight(season.defences, attacker, !won, before.power);
    season.wasRobbed |= won;
    defender.Push(2662, Teams(defender, CityWarCodes::kSetTeams));
    defender.Push(2673, { { "bDefeat", int { won } } });
}

ActionParam Cities::Teams(const Player& player, int syncType)
{
    ActionParam::List teams;
    // The two sums reach up to changeTime; what has grown since isn't in them.
    for (const auto& [id, team] : Of(player).teams) {
        teams.push_back({ { "teamId", id }, { "cityId", team.city }, { "posId", team.pos }, { "sumGold", team.gold },
            { "sumScore", team.score }, { "startTime", team.start }, { "changeTime", team.EarnsSince() },
            { "power", team.power }, { "formation", team.formation } });
    }
    return { { "syncType", syncType }, { "group", GroupOf(player.GuildId()) }, { "teams", teams } };
}

ActionParam Cities::Tickets(const Player& player)
{
    const CityFighter& fighter = Of(player);
    return { { "totalBattleCount", fighter.battles }, { "todayBuyCount", fighter.today.bought },
        { "battleCoins", fighter.tickets } };
}

ActionParam Cities::PassList(const Player& player)
{
    ActionParam::List passes;
    for (const auto& [city, pos] : Passes(player)) {
        passes.push_back({ { "cityId", city }, { "value", pos } });
    }
    return { { "passes", passes } };
}
