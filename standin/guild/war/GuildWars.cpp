/*
 * Runs the guild wars on a step counter: six steps to a week, two wars of three phases.
 * FollowCalendar moves the saved step up to the one due by the clock and does the work of the
 * phases on the way: closing the old war, awards, enrolment, groups and the attacks of invented
 * players. Fights go through Begin and then Decide, which change the fighters in `now`; Reward
 * reads them later from `last`. The order matters, since attacks need groups, groups need fighters
 * and awards need a finished war.
 */
#include "standin/guild/war/GuildWars.h"

#include "standin/Rules.h"
#include "standin/account/Presence.h"
#include "standin/social/chat/Mail.h"
#include "tables/guild/GuildWarTables.h"

namespace {

constexpr int kWarPhases = 3;
constexpr int kWeek = 168, kBefore = 2; // hours; the wars' week begins on Sunday at 22:00
constexpr int kPhaseEnds[] = { 26, 60, 72, 122, 156, kWeek };
constexpr size_t kFewestFighters = 5;

// Six steps for each full week since tick 0, plus the place of the hour among the phase ends. An
// hour equal to an end belongs to the next phase. Wednesday at noon in the first week is hour 60,
// shifted to 62, which lies below 72 and so gives step 2, a fighting phase.
int WarStepAt(DateTime time)
{
    const int hours = ToInt(TimeSpan(time.Ticks()).TotalHours()) + kBefore;
    return hours / kWeek * 2 * kWarPhases
        + static_cast<int>(std::ranges::upper_bound(kPhaseEnds, hours % kWeek) - std::begin(kPhaseEnds));
}

// Undoes the shift of kBefore: step 2 ends after 72 - 2 = 70 hours, on Wednesday at 22:00. The end
// of step - 1 is also the beginning of step.
DateTime EndOfWarStep(int step)
{
    constexpr int kSteps = 2 * kWarPhases;
    return DateTime().AddHours(step / kSteps * kWeek + kPhaseEnds[step % kSteps] - kBefore);
}

int64_t SumOfSide(const GuildWarRound& war, int guild, int64_t (*valueOf)(const GuildWarRound::Fighter&))
{
    int64_t sum = 0;
    for (const int id : war.Side(guild)) {
        sum += valueOf(war.fighters.at(id));
    }
    return sum;
}

const DataGuildWarAward& WarLevelOf(const GuildWarRound& war, const std::vector<int>& group)
{
    int64_t power = 0;
    for (const int guild : group) {
        // Divided guild by guild, so remainders are lost before the sum: two guilds with a begin
        // power of 500 each give 1 + 1, not 3.
        power += SumOfSide(war, guild, [](const auto& each) {
            return int64_t { each.beginPower } * GuildWarRound::kLives;
        }) / 1000;
    }
    // The first row that fits is right only if highest_value rises from row to row. A power above
    // all of them gets the last row.
    const auto level = Rules::First<TableGuildWarAward>([&](const auto& row) { return power <= row.highest_value; });
    return level ? *level : Rules::Rows<TableGuildWarAward>().back();
}

}

std::vector<int> GuildWarRound::GroupOf(int guild) const
{
    const auto group
        = std::ranges::find_if(groups, [&](const auto& each) { return std::ranges::count(each, guild) > 0; });
    return group == groups.end() ? std::vector<int>() : *group;
}

int GuildWarRound::GuildOf(const Player& player) const
{
    const auto fighter = fighters.find(player.id);
    return fighter == fighters.end() ? player.GuildId() : fighter->second.guild;
}

std::vector<int> GuildWarRound::Side(int guild) const
{
    std::vector<int> side;
    for (const auto& [id, fighter] : fighters) {
        if (fighter.guild == guild) {
            side.push_back(id);
        }
    }
    return side;
}

// A group contains the guild itself, so the guilds must differ as well. The contains checks come
// first because `at` throws for an id that isn't fighting.
bool GuildWarRound::AreEnemies(int player, int other) const
{
    return fighters.contains(player) && fighters.contains(other)
        && fighters.at(player).guild != fighters.at(other).guild
        && std::ranges::count(GroupOf(fighters.at(player).guild), fighters.at(other).guild) > 0;
}

bool GuildWarRound::IsUnderAttack(int player) const
{
    return std::ranges::any_of(
        fights, [=](const Fight& fight) { return fight.defender == player && fight.result == kUnderWay; });
}

GuildWars::Phase GuildWars::Current() const
{
    constexpr Phase kPhases[kWarPhases] = { kEnrolling, kPreparing, kFighting };
    return kPhases[step % kWarPhases];
}

bool GuildWars::FollowCalendar(Realm& realm)
{
    GuildWars& wars = Of(realm);
    const int due = WarStepAt(ServerTime::Now());
    const int lastWar = due - due % kWarPhases - kWarPhases; // its enrolment
    if (wars.step == 0 || wars.step > due) { // a new realm, or a clock that was put back
        // Begins just before the enrolment of the previous war, so that there is one to show. If
        // 100 is due, lastWar is 96 and the step becomes 95; the loop then enrols at 96, draws
        // groups at 97, has the attacks made before it leaves 98, and enrols anew at 99.
        wars.step = lastWar - 1;
    }
    const int before = wars.step;
    while (wars.step < due) {
        // Comes before the step rises, because LetInventedAttack takes the hours of the fighting
        // from it.
        if (wars.Current() == kFighting) {
            wars.LetInventedAttack(realm); // what was left to do before its end
        }
        ++wars.step;
        if (wars.Current() == kEnrolling) {
            wars.OpenEnrolment(realm);
            // After a long standstill the war that was running is closed once and the step leaps
            // ahead, from 42 to 96 if 100 is due.
            wars.step = std::max(wars.step, lastWar); // those between weren't seen by anybody
        } else if (wars.Current() == kPreparing) {
            wars.DrawGroups(realm);
        }
    }
    if (wars.Current() == kFighting) {
        wars.LetInventedAttack(realm);
    }
    return wars.step != before;
}

// Enrolling again replaces the whole entry, with its lives, honor and attacks made. The guild is
// noted here, so a later change of guild doesn't move the fighter to another side.
void GuildWars::Enrol(const Player& player, std::string formation, int power)
{
    now.fighters[player.id]
        = { .guild = player.GuildId(), .formation = std::move(formation), .beginPower = power, .endPower = power };
}

void GuildWars::EnrolInvented(Realm& realm, const Guild& guild)
{
    for (const Player& member : Guilds::Members(realm, guild)) {
        if (member.IsInvented() && !now.fighters.contains(member.id)) {
            Enrol(member, member.Formation(), member.Power());
        }
    }
}

/// Once one is in, all others may enrol. Of people alone it is the one who was there last.
void GuildWars::EnrolByItself(Realm& realm, const Guild& guild)
{
    EnrolInvented(realm, guild);
    if (now.Side(guild.id).empty() && guild.members.size() >= kFewestFighters) {
        const auto members = Guilds::Members(realm, guild);
        const Player& last = *std::ranges::max_element(members, {}, Presence::LastSeen);
        Enrol(last, last.Formation(), last.Power());
    }
}

/// The war that has ended becomes the last. A guild waits for its real officers to enrol it, unless they have been away
/// for long.
void GuildWars::OpenEnrolment(Realm& realm)
{
    // A fight still open counts as lost by its attacker, which Reward then credits to the defender
    // as held.
    for (GuildWarRound::Fight& fight : now.fights) {
        fight.result = fight.result == GuildWarRound::kUnderWay ? GuildWarRound::kLost : fight.result;
    }
    last = std::exchange(now, {});
    // Reward writes into the same map, so what is left in it has to go out first.
    PostAwards(realm); // when the clock has leapt over the drawing of groups
    Reward();
    constexpr int kPatience = 7; // days
    const auto mayEnrol = [&](const auto& member) {
        const Player& player = *realm.Find(member.first);
        return member.second.position >= Guild::kOfficer && !player.IsInvented()
            && Presence::LastSeen(player).AddDays(kPatience) > ServerTime::Now();
    };
    for (const auto& [id, guild] : Guilds::All(realm)) {
        if (std::ranges::none_of(guild.members, mayEnrol)) {
            EnrolByItself(realm, guild);
        }
    }
}

/// Who hasn't fetched his award from the war's map until the next groups are drawn hears by mail how it ended.
void GuildWars::PostAwards(Realm& realm)
{
    // The map is emptied before the first mail, so that no award goes out twice. That of a player
    // whom the realm doesn't find is dropped.
    for (const auto& [id, award] : std::exchange(awards, {})) {
        if (const Maybe<Player> player = realm.Find(id)) {
            Mail::Send(*player,
                { .title = "俱乐部战奖励",
                    .text = Format("上一场俱乐部战，你们俱乐部的名次：\n{0}", award.place),
                    .items = { { Rewards::kPaidDiamonds, award.diamonds }, { award.piece, award.pieces } } });
        }
    }
}

/// Guilds with real players come first, so that none of them is left over.
void GuildWars::DrawGroups(Realm& realm)
{
    constexpr size_t kGroup = 3;
    PostAwards(realm);
    std::vector<int> guilds;
    for (const auto& [id, guild] : Guilds::All(realm)) {
        if (now.Side(id).size() >= kFewestFighters) {
            guilds.push_back(id);
        }
    }
    std::ranges::stable_partition(guilds, [&](int guild) {
        return std::ranges::any_of(now.Side(guild), [&](int id) { return !realm.Find(id)->IsInvented(); });
    });
    // A group needs at least two guilds: seven give two groups of three and leave the last one
    // out, eight give 3, 3 and 2.
    for (size_t first = 0; first + 1 < guilds.size(); first += kGroup) {
        now.groups.emplace_back(guilds.begin() + static_cast<ptrdiff_t>(first),
            guilds.begin() + static_cast<ptrdiff_t>(std::min(first + kGroup, guilds.size())));
    }
    // Fighters without a group leave the war, so those who stay have enemies.
    std::erase_if(now.fighters, [this](const auto& entry) { return now.GroupOf(entry.second.guild).empty(); });
}

/// Who is about attacks twice, and wins as often as his power says. The fights are spread over the whole war; those
/// that are due take place.
void GuildWars::LetInventedAttack(Realm& realm)
{
    constexpr int kAttacks = 2;
    std::vector<int> attackers;
    for (const auto& [id, fighter] : now.fighters) {
        if (const Player& player = *realm.Find(id); player.IsInvented() && Presence::IsAbout(player)) {
            attackers.push_back(id);
        }
    }
    const DateTime begin = EndOfWarStep(step - 1);
    const int attacks = kAttacks * static_cast<int>(attackers.size());
    // The extra one keeps the last attack before the end, and the divisor above zero when nobody
    // is about. A single attacker gets 12 / 3 = 4 hours, so he attacks at 14:00 and 18:00.
    const double pause = (EndOfWarStep(step) - begin).TotalHours() / (attacks + 1);
    for (int i = 0; i < attacks; ++i) {
        const int id = attackers[static_cast<size_t>(i) % attackers.size()];
        const DateTime due = begin.AddHours(pause * (i + 1));
        if (due > ServerTime::Now()) {
            return;
        }
        // The quotient is the round: with five attackers, i = 7 is the third one's second turn,
        // taken if he has made at most one attack. So repeated calls don't make an attack twice,
        // and one that found no enemy is tried again.
        if (now.fighters[id].attacksMade <= i / static_cast<int>(attackers.size())) {
            AttackSomebody(realm, id, due);
        }
    }
}

void GuildWars::AttackSomebody(Realm& realm, int attacker, DateTime time)
{
    std::vector<int> enemies;
    for (const auto& [id, other] : now.fighters) {
        if (now.AreEnemies(attacker, id) && !now.IsUnderAttack(id)) {
            enemies.push_back(id);
        }
    }
    if (!enemies.empty()) {
        const int enemy = enemies[static_cast<size_t>(realm.Draw(0, static_cast<int>(enemies.size()) - 1))];
        const bool won = realm.DrawByWeight({ now.fighters[attacker].endPower, now.fighters[enemy].endPower }) == 0;
        Decide(Begin(attacker, enemy, time), won);
    }
}

/// An id's first three digits seed what its fight draws, so each fight begins with others.
GuildWarRound::Fight& GuildWars::Begin(int attacker, int defender, DateTime time)
{
    constexpr int kLowest = 100, kSeeds = 900, kStride = 577;
    ++now.fighters.at(attacker).attacksMade;
    ++lastFightId;
    // The first fight gets 100 + 577 = 677 and the id 677000001, the second 100 + 1154 % 900 = 354
    // and the id 354000002. As 577 and 900 share no factor, 900 fights in a row get different
    // seeds.
    const int seed = kLowest + lastFightId * kStride % kSeeds;
    return now.fights.emplace_back(GuildWarRound::Fight { .id = seed * GuildWarRound::Fight::kFights + lastFightId,
        .time = time,
        .attacker = attacker,
        .defender = defender });
}

double GuildWars::Decide(GuildWarRound::Fight& fight, bool won)
{
    GuildWarRound::Fighter& defender = now.fighters.at(fight.defender);
    // Read before a life is taken: three lives give 1, two give 1.5, one or none 2.
    const double factor = defender.lives < 2 ? 2 : defender.lives == 2 ? 1.5 : 1;
    fight.result = won ? GuildWarRound::kWon : GuildWarRound::kLost;
    // A win against somebody without lives still counts as won, but brings no honor.
    if (won && defender.lives > 0) {
        --defender.lives;
        now.fighters.at(fight.attacker).honor += defender.endPower;
    }
    return factor;
}

void GuildWars::Reward()
{
    for (std::vector<int> group : last.groups) {
        const DataGuildWarAward& level = WarLevelOf(last, group);
        const int amounts[][4]
            = { { level.fmvp_diamond, level.fmvp_debris, level.fmember_diamond, level.fmember_debris },
                  { level.smvp_diamond, level.smvp_debris, level.smember_diamond, level.smember_debris },
                  { level.tmvp_diamond, level.tmvp_debris, level.tmember_diamond, level.tmember_debris } };
        // Sorts a copy, so last.groups keeps its order. Power times remaining lives comes first,
        // then power alone; the negated id puts the lower id ahead in a tie. A fighter of 1000
        // with two lives adds 2000.
        std::ranges::sort(group, std::greater(), [this](int guild) {
            return std::tuple(
                SumOfSide(last, guild, [](const auto& each) { return int64_t { each.endPower } * each.lives; }),
                SumOfSide(last, guild, [](const auto& each) { return int64_t { each.endPower }; }), -guild);
        });
        for (size_t place = 0; place < group.size(); ++place) {
            const std::vector<int> side = last.Side(group[place]);
            // Most honor, then most attacks held off. If both are equal it is the lowest id, since
            // Side goes by id and max keeps the first.
            const int best = std::ranges::max(side, {}, [this](int id) {
                const auto held = std::ranges::count_if(last.fights, [=](const GuildWarRound::Fight& fight) {
                    return fight.defender == id && fight.result == GuildWarRound::kLost;
                });
                return std::pair(last.fighters.at(id).honor, held);
            });
            for (const int id : side) {
                const int* amount = amounts[place] + (id == best ? 0 : 2);
                awards[id] = { amount[0], level.award_debris_id, amount[1], static_cast<int>(place) + 1 };
            }
        }
    }
}
