/*
 * Rebuilds one week's tournament from its saved record and the clock whenever one is constructed.
 * The groups are drawn once their making is over, and the knockout is played from them once the
 * last group stage is over. Fight settles a pairing by the saved winner, or by lot after the
 * stage's end, and leaves it open with winner 0 before that. Podium and RankOf read the lists
 * built this way; Decide writes to the record alone, so a tournament already built keeps its old
 * results.
 */
#include "standin/modes/arena/Tournament.h"

#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/account/Presence.h"
#include "tables/modes/ArenaTables.h"

#include <random>

namespace {

constexpr size_t kGroups = 8, kGroupSize = 4;

struct Tournaments {
    static constexpr auto kSavedAs = "tournaments";
    void Keep(Keeper& keep) { keep(byWeek); }
    std::map<int, Tournament::Record> byWeek;
};

// Counts on the stages being numbered without gaps in the order they are played.
ArenaStepType After(ArenaStepType step, size_t steps)
{
    return static_cast<ArenaStepType>(static_cast<size_t>(step) + steps);
}

}

/// Turns on Monday at 00:00. Tick 0 was a Monday.
int Tournament::ThisWeek() { return (ServerTime::Now() - DateTime()).Days() / 7; }

DateTime Tournament::TimeOf(int week, ArenaStepType step, bool isStart)
{
    const auto& row = *Rules::Find<TableNewPVPSchedule>(static_cast<int>(step));
    // The times hold a weekday from 1 for Monday, an hour and perhaps minutes: { 3, 20, 30 } is
    // Wednesday at 20:30.
    const Ints& time = isStart ? row.TimeBegin : row.TimeFinish;
    return ServerTime::StartOf(week * 7 + time.at(0) - 1)
        .Date()
        .AddMinutes(time.at(1) * 60 + (time.size() > 2 ? time[2] : 0));
}

ArenaStepType Tournament::StepNow()
{
    const DateTime now = ServerTime::Now();
    ArenaStepType step = ArenaStepType::Join;
    // A stage includes its beginning but not its end; between two stages the walk runs through to
    // None.
    while (step != ArenaStepType::None
        && (now < TimeOf(ThisWeek(), step, true) || now >= TimeOf(ThisWeek(), step, false))) {
        step = After(step, 1);
    }
    return step;
}

Tournament::Record& Tournament::RecordOf(Realm& realm, int week)
{
    std::map<int, Record>& all = realm.State<Tournaments>().byWeek;
    std::erase_if(all, [](const auto& each) { return each.first < ThisWeek() - kWeeksKept; });
    const auto [record, isNew] = all.try_emplace(week);
    // Copied once, when the new week is first asked for; later changes to the week before don't
    // reach it.
    if (const auto before = all.find(week - 1); isNew && before != all.end() && TypeOf(week) == OtherBattle) {
        record->second.entrants = before->second.entrants;
    }
    return record->second;
}

Tournament::Tournament(Realm& realm, int week)
    : _realm(realm)
    , _week(week)
    , _record(RecordOf(realm, week))
{
    if (IsOver(ArenaStepType::GroupMake)) {
        DrawGroups();
    }
    // The knockout reads the groups and their matches, so they have to be drawn first.
    if (IsOver(ArenaStepType::Group_3)) {
        PlayKnockout();
    }
}

std::string Tournament::KeyOf(const Match& match)
{
    // Left and right keep their order here, so a winner is found only under the pairing as it was
    // drawn.
    return Format("{0} {1} {2}", static_cast<int>(match.step), match.left, match.right);
}

bool Tournament::IsOver(ArenaStepType step) const { return ServerTime::Now() >= TimeOf(_week, step, false); }

/// What nobody has fought by the end of its stage is drawn by lot, the same one each time it is asked.
Tournament::Match Tournament::Fight(int group, ArenaStepType step, int left, int right) const
{
    Match match { group, step, left, right };
    if (const auto fought = _record.winners.find(KeyOf(match)); fought != _record.winners.end()) {
        match.winner = fought->second;
    } else if (IsOver(step)) {
        // The standard fixes what both generators yield, so the lot stays the same after a
        // restart.
        std::seed_seq seed { _week, static_cast<int>(step), left, right };
        match.winner = std::minstd_rand(seed)() % 2 == 0 ? left : right;
    }
    return match;
}

/// Who has signed up gets a place unless he was beaten in the tryouts; the invented who are about fill the rest.
void Tournament::DrawGroups()
{
    std::vector<int> field;
    // Needs both sides sorted, as sets are. Those signed up come first and so get their places
    // before the invented.
    std::ranges::set_difference(_record.entrants, _record.beaten, std::back_inserter(field));
    for (const Player& player : _realm.Players()) {
        if (player.IsInvented() && Presence::IsAbout(player)) {
            field.push_back(player.id);
        }
    }
    groups.resize(kGroups);
    for (size_t i = 0; i < kGroups * kGroupSize; ++i) {
        // Each row of eight is shifted by the week once more than the row before: in week 3, place
        // 9 goes to (9 + 3) % 8 = 4. A group gets one of each row; at() throws with fewer than 32
        // in the field.
        groups[(i + i / kGroups * _week) % kGroups].push_back(field.at(i));
    }
    // Two pairings a stage, so that in three stages each meets the three others once.
    constexpr std::pair<size_t, size_t> kPairings[] = { { 0, 1 }, { 2, 3 }, { 0, 2 }, { 1, 3 }, { 0, 3 }, { 1, 2 } };
    for (size_t group = 0; group < kGroups; ++group) {
        for (size_t i = 0; i < std::size(kPairings); ++i) {
            groupMatches.push_back(Fight(static_cast<int>(group + 1), After(ArenaStepType::Group_1, i / 2),
                groups[group][kPairings[i].first], groups[group][kPairings[i].second]));
        }
    }
}

int Tournament::Wins(int player) const
{
    return static_cast<int>(std::ranges::count(groupMatches, player, &Match::winner));
}

/// A group's first meets its neighbour's second.
void Tournament::PlayKnockout()
{
    std::vector<std::vector<int>> tables = groups;
    for (std::vector<int>& table : tables) {
        // Most wins first; among equals the lower id.
        std::ranges::sort(table, {}, [this](int player) { return std::pair(-Wins(player), player); });
    }
    std::vector<int> alive;
    for (size_t group = 0; group < kGroups; ++group) {
        // XOR with 1 swaps neighbours: 0 with 1, 2 with 3.
        alive.insert(alive.end(), { tables[group][0], tables[group ^ 1][1] });
    }
    for (size_t round = 0; alive.size() > 2; ++round) {
        const ArenaStepType step = After(ArenaStepType::Battle_16, round);
        std::vector<int> winners;
        for (size_t i = 0; i < alive.size(); i += 2) {
            // The rounds number their matches 1 to 8, 11 to 14, then 21 and 22.
            knockout.push_back(Fight(static_cast<int>(round * 10 + i / 2 + 1), step, alive[i], alive[i + 1]));
            winners.push_back(knockout.back().winner);
        }
        // Winners may still be 0 here, so the next round can't be paired yet.
        if (!IsOver(step)) {
            return;
        }
        alive = winners;
    }
    // Copies, since adding to the list may move it. The final has to be added last, where Podium
    // looks for it.
    const Match upper = knockout[knockout.size() - 2], lower = knockout.back();
    knockout.push_back(Fight(kThirdPlaceMatch, ArenaStepType::Battle_2, upper.Loser(), lower.Loser()));
    knockout.push_back(Fight(kFinalMatch, ArenaStepType::Battle_1, upper.winner, lower.winner));
}

std::vector<int> Tournament::Podium() const
{
    if (!IsOver(ArenaStepType::Battle_1)) {
        return {};
    }
    return { knockout.back().winner, knockout.back().Loser(), knockout[knockout.size() - 2].winner };
}

int Tournament::RankOf(int player) const
{
    const std::vector<int> podium = Podium();
    if (const auto place = std::ranges::find(podium, player); place != podium.end()) {
        return static_cast<int>(place - podium.begin()) + 1;
    }
    const auto holds = [=](const Match& match) { return match.Holds(player); };
    // Whoever loses the match for third place is ranked 16 too, like all others of the knockout.
    return std::ranges::any_of(knockout, holds)    ? 2 * kGroups
        : std::ranges::any_of(groupMatches, holds) ? kGroups * kGroupSize
                                                   : 0;
}
