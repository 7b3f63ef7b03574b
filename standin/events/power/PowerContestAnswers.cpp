/*
 * Runs five power contests: keeps a player's standing in them, ranks the realm, pays out targets
 * and places, and answers the client's actions. A row of kContests ties a contest to its actions
 * and to its source of power, which is either a number the client tells or gains counted here from
 * deeds. PowerIn reads that source for rankings, targets and pushes alike. ContestRecords holds a
 * player's state, and FollowContests has to pay the old run from it before clearing it for the
 * next.
 */
#include "families/PowerContestAnswers.h"

#include "standin/Rules.h"
#include "standin/events/activity/ActivityRun.h"
#include "standin/events/power/PowerContests.h"
#include "standin/ranks/Standings.h"
#include "standin/social/chat/Mail.h"
#include "tables/collections/BookTables.h"
#include "tables/events/CalendarTables.h"

namespace {

/// The stand-in doesn't weigh collections. What a client works out and shows itself it tells with its team: that power
/// counts, up to the whole one. Of stars it counts how many were given, and what heroes with all stars learn.
struct ContestRules {
    int type;
    int report, ranking, claim, push; // actions
    int perLevel; // of the invented
    const char* told = nullptr; // the power's name in what comes with the team
    const char* reported = nullptr; // and in a report of its own
};

constexpr int kTeam = 2003;

// Star power has no name to be told by, so it is summed up from deeds. Weapon power comes with the
// team alone; its report action just answers with the number already held.
const ContestRules kContests[] = {
    { EEventType::BookPower, 5018, 5019, 5020, 5021, 50, "bookPower", "BookPower" },
    { EEventType::StarPower, 5055, 5058, 5061, 5064, 45 },
    { EEventType::PropPower, 5056, 5059, 5062, 5065, 40, "propPower", "PropPower" },
    { EEventType::WeaponPower, 5057, 5060, 5063, 5066, 55, "treasurePower" },
    { EEventType::BeastPower, 5072, 5073, 5074, 5075, 60, "beastPower", "BeastPower" },
};

// The type has to be in kContests, as the result is dereferenced as it comes.
const ContestRules& ContestOf(int type) { return *std::ranges::find(kContests, type, &ContestRules::type); }

struct Contestant {
    void Keep(Keeper& keep) { keep(id, power); }
    int id = 0, power = 0;
};
using Contestants = std::vector<Contestant>; // the best first

struct ContestRecords {
    struct Entry {
        void Keep(Keeper& keep) { keep(run, gained, taken, paid, results); }
        int run = 0; // the calendar's row that he takes or took part in
        int gained = 0; // by stars and abilities since the contest last began
        std::set<int> taken;
        bool paid = false;
        Contestants results; // once it has ended
    };
    static constexpr auto kSavedAs = "powerContests";
    void Keep(Keeper& keep) { keep(byType, beasts, told); }
    std::map<int, Entry> byType;
    int beasts = 0; // hatched since their contest last began
    // Not cleared with a new run: it follows the player's present strength, while gained and
    // beasts start again from 0.
    std::map<int, int> told; // powers by type
};

ContestRecords::Entry& EntryIn(const ContestRules& contest, Player& player)
{
    return player.State<ContestRecords>().byType[contest.type];
}

int PowerIn(const ContestRules& contest, const Player& player)
{
    // An invented player's power is made from his level and id, so it changes with his level
    // alone. At level 20 in the weapon contest that is 20 * 55 = 1100 plus a remainder below 397.
    if (player.IsInvented()) {
        constexpr int kSpread = 397; // so that another one leads in each contest
        return player.Level() * contest.perLevel + player.id * contest.type * 31 % kSpread;
    }
    const ContestRecords& records = player.State<ContestRecords>();
    if (contest.told) {
        return records.told.contains(contest.type) ? records.told.at(contest.type) : 0;
    }
    const auto& entries = records.byType;
    return entries.contains(contest.type) ? entries.at(contest.type).gained : 0;
}

Contestants ContestantsNow(const ContestRules& contest, Realm& realm)
{
    // Whoever stands lower than this has no place, and so gets no reward for one.
    constexpr size_t kListed = 30;
    Contestants best;
    for (const auto& [player, power] :
        StandingsBy(realm, [&](const Player& each) { return PowerIn(contest, each); }) | std::views::take(kListed)) {
        best.push_back({ player->id, power });
    }
    return best;
}

/// Of the run that he takes or took part in. Once it has ended, nothing changes its places.
Contestants ContestantsFor(const ContestRules& contest, Player& player)
{
    ContestRecords::Entry& entry = EntryIn(contest, player);
    const auto running = Activities::Running(player, contest.type);
    // With no run entered yet, or the entered one still on, the places are worked out afresh.
    // Otherwise they are frozen at the first request and kept in his own record.
    if (entry.run == 0 || (running && std::cmp_equal(running->row.Id, entry.run))) {
        return ContestantsNow(contest, player.realm);
    }
    if (entry.results.empty()) {
        entry.results = ContestantsNow(contest, player.realm);
    }
    return entry.results;
}

// The gain must already be stored, as PowerIn reads the records. With a power of 450 now and a
// gain of 150, oldPower is 300; without a gain both are equal.
void PushStanding(const ContestRules& contest, Player& player, int gain = 0)
{
    ActionParam::List taken;
    for (const int id : EntryIn(contest, player).taken) {
        taken.push_back({ { "id", id } });
    }
    const int power = PowerIn(contest, player);
    player.Push(contest.push,
        { { "power", power }, { "oldPower", power - gain }, { "count", player.State<ContestRecords>().beasts },
            { "awardList", std::move(taken) } });
}

void GainStarPower(Player& player, int gain)
{
    const ContestRules& contest = ContestOf(EEventType::StarPower);
    // Gains made while the contest is off are dropped, not kept for the next run.
    if (Activities::Running(player, contest.type)) {
        EntryIn(contest, player).gained += gain;
        PushStanding(contest, player, gain);
    }
}

void CountStars(Player& player, int stars, int)
{
    constexpr int kPowerOfStar = 150;
    GainStarPower(player, kPowerOfStar * stars);
}

void CountAbilities(Player& player, int levels, int)
{
    constexpr int kPowerOfAbility = 50;
    GainStarPower(player, kPowerOfAbility * levels);
}

void TakeTold(const ContestRules& contest, Player& player, int power)
{
    int& told = player.State<ContestRecords>().told[contest.type];
    // Holds the client's number between 0 and the player's whole power. With 300 stored, 500 told
    // and a whole power of 450, the gain is 150. A lower number than before makes the gain
    // negative, so the power can fall too. This happens whether or not the contest is on.
    const int gain = std::clamp(power, 0, player.Power()) - told;
    if (gain != 0) {
        told += gain;
        PushStanding(contest, player, gain);
    }
}

void MailRankReward(const ContestRules& contest, Player& player)
{
    const Contestants contestants = ContestantsFor(contest, player);
    const auto place = std::ranges::find(contestants, player.id, &Contestant::id);
    const auto reward = Rules::First<TableBookPowerRank>([&](const DataBookPowerRank& row) {
        // The test for the end comes first because the subtraction gives a place only if he is
        // listed. The third in the list has offset 2 and gets the row of rank 3.
        return place != contestants.end() && row.TypeId == contest.type && row.Rank == place - contestants.begin() + 1;
    });
    if (reward) {
        Mail::Send(player,
            { .title = std::string(Activities::NameOf(contest.type)),
                .text = Format("你的名次：\n{0}", reward->Rank),
                .items = Rewards::FromTable(reward->award) });
    }
}

/// False when it is another contest's, isn't reached or has been taken before.
bool TryTakeTarget(const ContestRules& contest, Player& player, const DataBookPowerAward& target)
{
    // Beast targets are reached by the number of beasts hatched, not by the power that ranks the
    // contest.
    const int reached
        = contest.type == EEventType::BeastPower ? player.State<ContestRecords>().beasts : PowerIn(contest, player);
    // The insert stands last so that a target is marked as taken only after the other tests pass;
    // on a second try it returns false.
    return target.TypeId == contest.type && target.UnlockValue <= reached
        && EntryIn(contest, player).taken.insert(static_cast<int>(target.Id)).second;
}

void MailTargets(const ContestRules& contest, Player& player)
{
    Rewards::Items untaken;
    for (const DataBookPowerAward& target : Rules::Rows<TableBookPowerAward>()) {
        if (TryTakeTarget(contest, player, target)) {
            Rewards::Add(untaken, Rewards::FromTable(target.Award));
        }
    }
    Mail::SendUntaken(player, Activities::NameOf(contest.type), untaken);
}

/// Pays out the run that has ended and enters him in the one that is on.
void FollowContests(Player& player)
{
    if (player.IsInvented()) {
        return;
    }
    for (const ContestRules& contest : kContests) {
        ContestRecords::Entry& entry = EntryIn(contest, player);
        // Reads the places, gains, beasts and taken targets of the run that ended, so the clearing
        // below must stay after the call that gets it.
        const auto pay = [&] {
            MailRankReward(contest, player);
            MailTargets(contest, player);
        };
        if (EntersNextRun(player, contest.type, entry, pay)) {
            entry.taken.clear();
            entry.results.clear();
            entry.gained = 0;
            if (contest.type == EEventType::BeastPower) {
                player.State<ContestRecords>().beasts = 0;
            }
        }
        PushStanding(contest, player);
    }
}

ActionParam ListContestants(const ContestRules& contest, Call& call)
{
    ActionParam::List list;
    for (const Contestant& each : ContestantsFor(contest, call.Who())) {
        // The size is read before the entry is added, so the first gets rank 1. Places and powers
        // may be frozen, but names are looked up now.
        list.push_back({ { "UserId", each.id }, { "Rank", static_cast<int>(list.size()) + 1 }, { "Power", each.power },
            { "Name", Need(call.realm.Find(each.id)).Name() } });
    }
    return { { "rankList", std::move(list) } };
}

ActionParam ClaimTarget(const ContestRules& contest, Call& call)
{
    Player& player = call.Who();
    const DataBookPowerAward& target = Need(Rules::Find<TableBookPowerAward>(call.Int("AwardId")));
    // TryTakeTarget marks the target as part of the test, so the reward has to follow, and a
    // repeated claim fails here.
    Require(Activities::Running(player, contest.type) && TryTakeTarget(contest, player, target));
    Rewards::Present(call, Rewards::FromTable(target.Award));
    PushStanding(contest, player);
    return { { "done", true } };
}

}

int PowerInContest(const Player& player, int type) { return PowerIn(ContestOf(type), player); }

void AddPowerContestAnswers(Answers& answers)
{
    // The handlers outlive this loop. Their capture by reference holds because contest refers to
    // an element of the static table; a copy made in the loop would dangle.
    for (const ContestRules& contest : kContests) {
        answers.Add(contest.report, [&](Call& call) {
            if (contest.reported) {
                TakeTold(contest, call.Who(), call.Int(contest.reported));
            }
            return ActionParam { { "power", PowerIn(contest, call.Who()) } };
        });
        answers.Add(contest.ranking, [&](Call& call) { return ListContestants(contest, call); });
        answers.Add(contest.claim, [&](Call& call) { return ClaimTarget(contest, call); });
        if (contest.told) {
            answers.onAnswered[kTeam] += [&](Call& call) { TakeTold(contest, call.Who(), call.Int(contest.told)); };
        }
    }
    answers.OnDeed(Deeds::kUnitStarred) += CountStars;
    answers.OnDeed(Deeds::kAbilityRaised) += CountAbilities;
    answers.OnDeed(Deeds::kBeastDrawn) += [](Player& player, int times, int) {
        if (Activities::Running(player, EEventType::BeastPower)) {
            player.State<ContestRecords>().beasts += times;
            PushStanding(ContestOf(EEventType::BeastPower), player);
        }
    };
    answers.onTellOpen += FollowContests;
    answers.onNewDay += FollowContests;
}
