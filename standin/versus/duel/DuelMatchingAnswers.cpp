/*
 * Brings duellists together and tells their clients whom they meet. A search either starts a duel
 * with somebody already waiting or leaves an entry in the DuelHall and a timer, after which
 * MeetRobotWhenDue may supply a robot. Each kind of start goes through Open, which seats the
 * players and files the duel, and then through TellMatch, which needs those seats and the key.
 * TellMatch also keeps the news in the seat, so that it can be sent again after a broken
 * connection.
 */
#include "families/DuelMatchingAnswers.h"
#include "features/modes/P2VEData.h"
#include "standin/Rules.h"
#include "standin/items/bag/Gear.h"
#include "standin/ranks/Standings.h"
#include "standin/role/Place.h"
#include "standin/room/Units.h"
#include "standin/versus/duel/DuelRecord.h"
#include "standin/versus/duel/Duels.h"
#include "standin/versus/duel/FriendlyTeams.h"
#include "standin/versus/duel/Strangers.h"
#include "tables/social/WordTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kOpponentFound = 1001;
constexpr double kSecondsUntilRobot = 4;
constexpr double kSecondsOnSharedServer = 15; // somebody else may be about to search, or still be logging in

// Shared by the players of one realm. Open moves a player from the searchers to the duels, so a
// timer that fires later finds no search of his.
struct DuelHall {
    struct Searcher {
        Duel::Terms terms;
        DateTime robotComes; // when nobody has searched by then
    };

    std::map<int, Searcher> searchers; // by player
    // Two human opponents share one Duel through their two entries. The next duel of a player
    // replaces his entry.
    std::map<int, std::shared_ptr<Duel>> duels;
    // Refreshed by each search and each answered 10014; TellMatch passes it on as the battle
    // server.
    std::string address; // the server's own
};

DuelHall& HallOf(const Player& player) { return player.realm.Passing<DuelHall>(); }

Duel& Open(std::array<Player*, 2> players, Duel::Terms terms)
{
    // One seat may be empty, for a robot or an absent player, but not both.
    Player& anybody = players[0] ? *players[0] : *players[1];
    // A key that comes with the terms is kept. Drawing from 100 to 999 makes sure that a new one
    // starts with exactly three digits of chance.
    if (terms.key.empty()) { // its first three digits seed what both clients draw
        terms.key = Format("{0}{1}{2}", anybody.realm.Draw(100, 999), ServerTime::Now().Ticks(), anybody.id);
    }
    const auto duel = std::make_shared<Duel>(Duel { std::move(terms), { { { players[0] }, { players[1] } } } });
    for (Player* player : players) {
        if (player) {
            // Comes before his entry is replaced below, and before StartWithRobot overwrites the
            // record of the unsettled duel.
            Duels::SettleForgotten(*player);
            HallOf(*player).searchers.erase(player->id);
            HallOf(*player).duels[player->id] = duel;
        }
    }
    return *duel;
}

void TellMatch(const Player& player, Duel& duel, ActionParam news)
{
    // Whoever sits in seat 0 begins, so the order of the players given to Open decides the first
    // move.
    news.Set("b_attack_first", duel.seats[0].player == &player);
    news.Set("battle_key", duel.terms.key);
    news.Set("battle_type", duel.terms.type);
    news.Set("battle_server_url", HallOf(player).address);
    news.Set("arcade_mode", duel.terms.arcadeMode);
    news.Set("extra_param", duel.terms.extra);
    news.Set("muti_score", 1);
    player.Push(kOpponentFound, news);
    // Moved only after the push has used it; TellMatchAgain sends this stored copy.
    duel.SeatOf(player).match = std::move(news);
}

ActionParam PersonNews(const Player& other, GameType type)
{
    // In a friend battle the team chosen for it counts; without one, his normal formation is
    // shown.
    const std::string drawn = type == GameType::FriendBattle ? FriendlyTeams::Of(other) : "";
    const int rank = TopRankOf(other);
    return { { "enemy_formation_str", drawn.empty() ? other.Formation() : drawn }, { "enemy_name", other.Name() },
        { "enemy_score", other.Int("score_normal") }, { "enemy_icon", other.Icon() }, { "enemy_id", other.id },
        { "enemy_head_frame_id", other.Frame() }, { "enemy_rank", rank }, { "enemy_top_rank", rank },
        { "enemy_grade", other.Int("grade_id") }, { "enemy_province", PlaceOf(other) },
        { "enemy_level", other.Level() }, { "enemy_clothesId", other.Int("leadClothesId") },
        { "enemy_titleId", other.Int("leadTitleId") }, { "enemy_guildName", other.Text("guildName") },
        { "enemy_guildIconId", other.Int("guildMedalId") }, { "enemy_maxPower", other.Int("maxPower") } };
}

/// Who has just begun is spared, and for some time the others are a little weak.
float SparedAt(int level)
{
    constexpr int kLastEasyLevel = 15;
    const float least = level <= kLastEasyLevel ? 0.1f : 0;
    // Level 1 gives 0.4 and level 3 gives 0.2; levels 4 to 15 stay at 0.1, and from 16 on it is 0.
    return std::max(0.5f - 0.1f * static_cast<float>(level), least);
}

/// An opponent fights as his power says; the usual one has nine tenths of the player's.
float WeakerThanUsual(const Stranger& robot, const Player& player)
{
    constexpr float kUsual = 0.9f, kMost = 0.3f;
    // The lower bound of 1 avoids a division by zero for a player without power.
    const float power = static_cast<float>(robot.power) / std::max(kUsual * player.Int("maxPower"), 1.f);
    // Positive means weaker. For a player of power 1000 the usual is 900: a robot of 720 gives
    // 0.2, one of 1350 would give -0.5 and is held at -0.3.
    return std::clamp(1 - power, -kMost, kMost);
}

/// How many units of his team have one star, how many two, and so on.
std::string StarsOfTeam(const Player& player)
{
    std::vector<int> units;
    for (const Units::Kind kind : { Units::Animal, Units::Board }) {
        for (const Units::Hung& hung : Units::InFormation(player, kind)) {
            // Units without stars are left out, which also keeps the index below from falling
            // under zero.
            if (hung.stars > 0) {
                const auto stars = static_cast<size_t>(hung.stars);
                // Grows the list as needed and fills gaps with zeros: stars 1, 1 and 3 give 2, 0,
                // 1.
                units.resize(std::max(units.size(), stars));
                ++units[stars - 1];
            }
        }
    }
    return ServerText::Joined(units);
}

/// His team is the client's; it has the levels, stars and gear of the player's.
ActionParam RobotNews(Player& player, const Stranger& robot, bool partner)
{
    constexpr int kPlainFrame = 1000, kSkill = 35, kSkillOfStep = 5;
    constexpr int kGear = 21; // the attributes of who wears pieces of 1000 points, with their extras and suits
    const DataServerNames& person = Need(Rules::Find<TableServerNames>(robot.id));
    // A partner is weakened by the player's level alone. For an opponent both parts add up, and
    // from level 16 on a strong robot can make the sum negative, which raises its attributes
    // instead of lowering them.
    const float spared = SparedAt(player.Level()) + (partner ? 0 : WeakerThanUsual(robot, player));
    // The skill follows the player's edge: 4 steps give 35 + 20 = 55, while a negative edge counts
    // as 0 and leaves 35.
    return { { "enemy_is_robot", 1 }, { "enemy_name", person.name }, { "enemy_icon", person.icon },
        { "enemy_province", person.province }, { "enemy_head_frame_id", kPlainFrame }, { "enemy_level", robot.level },
        { "ai_level", robot.level }, { "ai_score", robot.score },
        { "ai_iq", kSkill + kSkillOfStep * std::max(player.State<DuelRecord>().edge, 0) },
        { "ai_attribute_decrease_coe_attack", spared }, { "ai_attribute_decrease_coe_hp", spared },
        { "robot_equip_id", kGear }, { "robot_max_attribute", Gear::WornByTeam(player) / 1000 },
        { "robot_star", StarsOfTeam(player) }, { "robot_arm_total_level", robot.levelsGained },
        { "robot_power_rank", robot.power }, { "enemy_maxPower", robot.power } };
}

/// A beginner would have no chance against a veteran; in fair duels they can still meet.
bool AreEven(const Player& one, const Player& other)
{
    constexpr int kMost = 2; // times the other's power
    // The braces matter: this form of minmax returns values, while the one with two arguments
    // would return references to temporaries.
    const auto [less, more] = std::minmax({ one.Int("maxPower"), other.Int("maxPower") });
    // The limit itself still counts as even: 1000 meets 2000 but not 2001.
    return less * kMost >= more;
}

ActionParam SearchPlain(Call& call)
{
    const auto type = static_cast<GameType>(call.Int("battle_type"));
    // Other types are refused here, before anything in the hall changes.
    if (type != GameType::Rank && type != GameType::Relex && type != GameType::Arcade) {
        return { { "match_result", "FAIL" } };
    }
    return Duels::Search(call, { .type = type });
}

/// Whose line is down then meets him when it is back, if he still searches.
void MeetRobotWhenDue(Player& player)
{
    constexpr double kLongestSearch = 60; // seconds
    const auto& searchers = HallOf(player).searchers;
    const auto his = searchers.find(player.id);
    // He has cancelled, has found somebody or is offline. In the last case his entry stays, and
    // the check after message 9998 can still bring the robot.
    if (his == searchers.end() || !player.IsOnline()) {
        return;
    }
    const double late = (ServerTime::Now() - his->second.robotComes).TotalSeconds();
    // Timers are not stopped, so one from an earlier search can fire during a new one. Searching
    // at second 0 and again at second 3 with a patience of 4 makes the first timer 3 seconds
    // early, and it does nothing.
    if (late >= 0 && late < kLongestSearch) {
        // The terms are copied into the call, which matters because Open erases this searcher.
        Duels::StartWithRobot(player, his->second.terms, Strangers::Meet(player));
    }
}

/// The news of his opponent may have gone down with his line.
void TellMatchAgain(Call& call)
{
    const Maybe<Duel> duel = Duels::Running(call.Who());
    // Once his seat is ready the news is not repeated.
    if (duel && !duel->SeatOf(call.Who()).ready) {
        call.Push(kOpponentFound, duel->SeatOf(call.Who()).match);
    }
}

constexpr char kBeginnersMet[] = "newbeeRobotFormationUsed";

/// Which of the beginners' teams he has met: each comes once.
ActionParam BeginnersMet(const Player& player) { return { { kBeginnersMet, player.Text(kBeginnersMet) } }; }

}

Duel& Duels::Start(Player& left, Player& right, Duel::Terms terms)
{
    // The left player takes seat 0 and begins. The terms are moved away here, so the type is read
    // from the duel afterwards.
    Duel& duel = Open({ &left, &right }, std::move(terms));
    TellMatch(left, duel, PersonNews(right, duel.terms.type));
    TellMatch(right, duel, PersonNews(left, duel.terms.type));
    return duel;
}

Duel& Duels::StartWithRobot(Player& player, Duel::Terms terms, const Stranger& robot)
{
    constexpr int kFirstDuels = 10; // in which the player always begins
    // Together with a partner, or in his first ten duels, the player begins; later it is an even
    // draw.
    const bool begins
        = terms.together || player.Total(Deeds::kDuelFought) < kFirstDuels || player.realm.Draw(0, 1) == 0;
    Duel& duel = Open({ begins ? &player : nullptr, begins ? nullptr : &player }, std::move(terms));
    DuelRecord& record = player.State<DuelRecord>();
    // Set after Open, which settles an earlier forgotten duel first.
    record.unsettled = duel.terms.type;
    record.claimed = false;
    ActionParam news = RobotNews(player, robot, duel.terms.together);
    // The robot stands in for a real player: his name, rank and power cover the robot's, while its
    // gear, stars and weakening stay as RobotNews set them.
    if (const Maybe<const Player> friendly = player.realm.Find(duel.terms.standsFor)) {
        news.Set("enemy_name", friendly->Name());
        news.Set("enemy_icon", friendly->Icon());
        news.Set("enemy_level", friendly->Level());
        news.Set("ai_level", friendly->Level());
        news.Set("enemy_province", PlaceOf(*friendly));
        news.Set("enemy_rank", TopRankOf(*friendly));
        news.Set("enemy_top_rank", TopRankOf(*friendly));
        news.Set("enemy_guildName", friendly->Text("guildName"));
        news.Set("enemy_guildIconId", friendly->Int("guildMedalId"));
        news.Set("enemy_maxPower", friendly->Power());
        news.Set("robot_power_rank", duel.terms.invited ? 0 : friendly->Power()); // there levels don't count
        news.Set("ai_score", friendly->Int("score_normal"));
    }
    // Follows the block above so that this face replaces the friend's icon.
    if (duel.terms.together) {
        news.Set("enemy_icon", P2VEData::kRobotsFace); // as in their room
    }
    TellMatch(player, duel, std::move(news));
    return duel;
}

Duel& Duels::StartAgainstAbsent(Player& player, const Player& absent, Duel::Terms terms)
{
    constexpr int kSkill = 50;
    terms.extra = "0";
    Duel& duel = Open({ &player, nullptr }, std::move(terms));
    // The opponent has the absent player's own formation and values, with a fixed skill; neither
    // the player's edge nor the weakening of robots plays a part.
    ActionParam news = PersonNews(absent, duel.terms.type);
    news.Set("ai_iq", kSkill);
    TellMatch(player, duel, std::move(news));
    return duel;
}

ActionParam Duels::Search(Call& call, Duel::Terms terms)
{
    Player& player = call.Who();
    DuelHall& hall = HallOf(player);
    // Must be set before a match is started, since TellMatch sends it to both sides.
    hall.address = call.connection.address;
    // Drops his own older search, or he could be matched with himself.
    hall.searchers.erase(player.id);
    // The map is ordered by player number, so among several fitting searchers the lowest number is
    // taken, not the longest wait.
    const auto waiting = std::ranges::find_if(hall.searchers, [&](const auto& each) {
        const Player& other = *call.realm.Find(each.first);
        return each.second.terms.type == terms.type && other.IsOnline() && AreEven(other, player);
    });
    if (waiting != hall.searchers.end()) {
        // The one who waited begins, and the duel runs on the terms of the newcomer; Open removes
        // the waiting entry.
        Start(*call.realm.Find(waiting->first), player, std::move(terms));
        return { { "match_result", "OK" } };
    }
    const double patience = call.connection.trusted ? kSecondsUntilRobot : kSecondsOnSharedServer;
    hall.searchers[player.id] = { std::move(terms), ServerTime::Now().AddSeconds(patience) };
    // The timer stays even if he cancels or is matched; MeetRobotWhenDue looks again at the state
    // when it fires.
    call.realm.After(patience, [&player] { MeetRobotWhenDue(player); });
    return { { "match_result", "OK" } };
}

// Null for a player without a duel in the hall. The hall keeps ownership, so the result must not
// be held beyond the entries that refer to the duel.
Maybe<Duel> Duels::Of(const Player& player)
{
    const auto& duels = HallOf(player).duels;
    const auto his = duels.find(player.id);
    return his == duels.end() ? nullptr : his->second.get();
}

void AddDuelMatchingAnswers(Answers& answers)
{
    answers.Add(2001, SearchPlain);
    // Nothing is erased if a match has already been made, and the client then learns that
    // cancelling failed.
    answers.Add(2002, [](Call& call) -> ActionParam {
        return { { "b_cancel_success", HallOf(call.Who()).searchers.erase(call.Who().id) > 0 } };
    });
    answers.Add(2795, [](Call& call) {
        const int type = call.Int("type");
        Require(type >= 1 && type <= 3);
        // Each type is one digit with a comma, so the search can't hit part of another number.
        // Types 3 and 1 in that order are kept as "3,1,".
        const std::string met = call.Who().Text(kBeginnersMet), one = Format("{0},", type);
        if (!Text::Contains(met, one)) {
            call.Who().Set(kBeginnersMet, met + one);
        }
        return BeginnersMet(call.Who());
    });
    answers.onTell += [](Player& player) { player.Push(2795, BeginnersMet(player)); };
    // A veteran counts as having met all three teams.
    answers.onVeteran += [](Player& player) { player.Set(kBeginnersMet, "1,2,3,"); };
    answers.Add(
        2105, [](Call& call) -> ActionParam { return { { "counts", call.Who().Int("rest_other_mode_counts") } }; });
    answers.Accept({ 1008, 2014, 2098, 3002 });
    answers.onAnswered[10014] += [](Call& call) { call.realm.Passing<DuelHall>().address = call.connection.address; };
    answers.onLogin += [](Player& player) { HallOf(player).searchers.erase(player.id); }; // a cut line ends no search
    // A robot's timer may have fired while he was offline and done nothing, so the search is
    // checked once more a second later.
    answers.onAnswered[9998] += [](Call& call) {
        TellMatchAgain(call);
        call.realm.After(1, [&player = call.Who()] { MeetRobotWhenDue(player); }); // unless he has cancelled meanwhile
    };
}
