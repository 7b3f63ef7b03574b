/*
 * Keeps the progress and the claims of achievements. Progress is counted by category, and each
 * achievement of a category compares the same counter with its own target. The client reports or
 * claims through ReportOrClaimAchievements, while gold, won stages and played days are counted
 * from the server's deeds by CountAchievement. Both add through AddToCategory and answer with
 * AchievementState. The claimed ids give the points, and AchievementLevel turns those into a
 * level.
 */
#include "families/AchievementAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/missions/AchievementLevel.h"
#include "tables/missions/MissionTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/ServerText.h"

namespace {

enum ServerCounted { kGoldGathered = 8, kStagesPassed = 10, kDaysPlayed = 14 }; // values of `analysis_type`

struct Achievements {
    static constexpr auto kSavedAs = "achievements";
    void Keep(Keeper& keep) { keep(counters, taken); }
    // Keyed by a row's type, not by its analysis_type, which tells what kind of deed counts.
    std::map<int, int> counters; // by category
    std::set<int> taken;
};

int AchievementTarget(const DataAchievement& row)
{
    constexpr int kGoldRate = 20030; // a setting
    // Gold targets are scaled by a setting: an analysis_count of 5 with a setting of 1000 asks for
    // 5000.
    return row.analysis_count * (row.analysis_type == kGoldGathered ? Rules::Setting(kGoldRate) : 1);
}

int AchievementPoints(Player& player)
{
    int points = 0;
    for (const DataAchievement& row : Rules::Rows<TableAchievement>()) {
        points += player.State<Achievements>().taken.contains(static_cast<int>(row.id)) ? row.point : 0;
    }
    return points;
}

/// What he must have done for what he has: a ready-made player got it without a deed.
int ToShow(Player& player, int kind)
{
    if (kind == kGoldGathered) {
        // Gold is counted in 64 bits and the counters in 32, so the amount is capped before the
        // cast.
        return static_cast<int>(std::min<int64_t>(Rewards::Count(player, Rewards::kGold), INT32_MAX));
    }
    const auto isPassed = [](const ActionParam& stage) { return stage.Get<std::string>("stars").starts_with('1'); };
    return kind == kStagesPassed ? static_cast<int>(std::ranges::count_if(player.List("stages"), isPassed)) : 0;
}

/// Of those categories; without any, of all.
ActionParam AchievementState(Player& player, const std::set<int>& types = {})
{
    Achievements& state = player.State<Achievements>();
    ActionParam::List records;
    for (const DataAchievement& row : Rules::Rows<TableAchievement>()) {
        const bool taken = state.taken.contains(static_cast<int>(row.id));
        int& counter = state.counters[row.type];
        // The counter only rises here, so spending gold doesn't lower the progress. As a reference
        // into the saved state it keeps the higher value, also for rows that the filter below
        // leaves out.
        counter = std::max(counter, ToShow(player, row.analysis_type));
        if (types.empty() || types.contains(row.type)) {
            records.push_back({ { "id", static_cast<int>(row.id) }, { "progress", counter }, { "isReward", taken } });
        }
    }
    return { { "Children_1", records }, { "finish_counts", AchievementPoints(player) },
        { "achieve_icon_str", player.Text("achieve_icon_str") } };
}

void AddToCategory(Player& player, int type, int times)
{
    int& counter = player.State<Achievements>().counters[type];
    // Negative amounts add nothing, and the upper bound stops the counter at INT32_MAX instead of
    // letting it overflow.
    counter += std::clamp(times, 0, INT32_MAX - counter);
}

ActionParam ReportOrClaimAchievements(Call& call)
{
    Player& player = call.Who();
    Achievements& state = player.State<Achievements>();
    const Ints ids = ServerText::Numbers(call.Text("idStr")), counts = ServerText::Numbers(call.Text("countStr"));
    Require(ids.size() == counts.size());
    std::set<int> types;
    for (size_t i = 0; i < ids.size(); ++i) {
        const DataAchievement& row = Need(Rules::Find<TableAchievement>(ids[i]));
        types.insert(row.type);
        AddToCategory(player, row.type, counts[i]);
        // A count of 0 is a claim, other counts are reports. The insert stands last, so an id is
        // marked as taken only when the target is reached, and a second claim of it pays nothing.
        if (counts[i] == 0 && state.counters[row.type] >= AchievementTarget(row) && state.taken.insert(ids[i]).second) {
            Rewards::Give(player, Rewards::FromTable(Need(Rules::Find<TableItem>(row.award_id)).packageIDs));
        }
    }
    return AchievementState(player, types);
}

void CountAchievement(Player& player, ServerCounted kind, int times)
{
    // The first row of this kind is enough to find the category, and only that category is pushed.
    const auto row
        = Rules::First<TableAchievement>([kind](const DataAchievement& each) { return each.analysis_type == kind; });
    if (row) {
        AddToCategory(player, row->type, times);
        player.Push(2043, AchievementState(player, { row->type }));
    }
}

/// He has reached the first two of each category, and is half way to the third.
void GiveVeteranAchievements(Player& player)
{
    Achievements& state = player.State<Achievements>();
    state = {};
    for (const DataAchievement& row : Rules::Rows<TableAchievement>()) {
        if (row.id % 100 <= 3) {
            // With targets of 10, 20 and 40 the sum is 6 + 11 + 21 = 38, which passes the second
            // and stays below the third.
            state.counters[row.type] += AchievementTarget(row) / 2 + 1;
        }
        if (row.analysis_type == kDaysPlayed) {
            state.counters[row.type] = player.DayOfLife() - 1; // today counts when he enters
        }
    }
    std::vector<int> reached;
    // A second pass, because the counters above are complete only after all rows have been added
    // up.
    for (const DataAchievement& row : Rules::Rows<TableAchievement>()) {
        const int shown = row.analysis_type == kStagesPassed ? Veteran::kLastStage : ToShow(player, row.analysis_type);
        int& counter = state.counters[row.type];
        counter = std::max(counter, shown);
        if (counter >= AchievementTarget(row)) {
            reached.push_back(static_cast<int>(row.id));
        }
    }
    state.taken = Veteran::Taken(std::move(reached));
}

}

int AchievementLevel(Player& player)
{
    const int points = AchievementPoints(player);
    const auto levels = Rules::Rows<TableAchieveExp>();
    size_t level = 1;
    // Each row passed raises the level by one, and levels[level] holds the points that end the
    // current level. With sums of 0, 10, 30 and 60, 20 points pass the 10 and stop at the 30,
    // which is level 2. The result is at least 1, and with two or more rows at most one less than
    // their number.
    while (level + 1 < levels.size() && levels[level].sum_exp <= points) {
        ++level;
    }
    return static_cast<int>(level);
}

void AddAchievementAnswers(Answers& answers)
{
    answers.Add(2043, ReportOrClaimAchievements);
    answers.onTell += [](Player& player) { player.Push(2043, AchievementState(player)); };
    answers.onVeteran += GiveVeteranAchievements;
    answers.OnDeed(Deeds::kStageWon) +=
        [](Player& player, int times, int) { CountAchievement(player, kStagesPassed, times); };
    answers.OnDeed(Deeds::kDayPlayed) +=
        [](Player& player, int times, int) { CountAchievement(player, kDaysPlayed, times); };
    answers.OnDeed(Deeds::kGained) += [](Player& player, int amount, int item) {
        if (item == Rewards::kGold) {
            CountAchievement(player, kGoldGathered, amount);
        }
    };
}
