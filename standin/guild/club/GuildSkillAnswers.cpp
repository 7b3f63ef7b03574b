/*
 * Lets guild members study skills for gold or diamonds, which adds progress to a skill type and
 * earns guild coins. Progress is stored as one sum for each type; RowOf derives the current table
 * row from it, and ValueOf that row's value. Gold studies are limited and come back with time, so
 * RecoverStudies runs before their count is shown or tested.
 */
#include "families/GuildSkillAnswers.h"
#include "standin/Rules.h"
#include "standin/guild/club/GuildStudies.h"
#include "standin/guild/club/Guilds.h"
#include "tables/guild/GuildSkillTables.h"

namespace {

constexpr int kStudyAward = 20056, kMostGoldStudies = 20064, kStudySeconds = 20065; // settings

void RecoverStudies(GuildStudies& studies)
{
    // With a step of zero the loop would give back every spent study at once.
    const int each = std::max(Rules::Setting(kStudySeconds), 1);
    while (studies.goldSpent > 0 && studies.recovered.AddSeconds(each) <= ServerTime::Now()) {
        // Moves on by whole steps, not to the present, so that the remainder counts. With steps of
        // 600 seconds, 1500 seconds give two studies back and leave 300 running.
        studies.recovered = studies.recovered.AddSeconds(each);
        --studies.goldSpent;
    }
    // With nothing to recover the clock is kept at now; idle time is not saved up for the next
    // study.
    if (studies.goldSpent == 0) {
        studies.recovered = ServerTime::Now();
    }
}

ActionParam StudyCounts(Player& player)
{
    GuildStudies& studies = player.State<GuildStudies>();
    RecoverStudies(studies);
    return { { "diamondStudyCount", studies.diamondsToday },
        { "moneyStudyCount", Rules::Setting(kMostGoldStudies) - studies.goldSpent },
        { "lastRecoverTime", studies.recovered } };
}

void PushStudies(Player& player)
{
    const GuildStudies& studies = player.State<GuildStudies>();
    ActionParam::List list;
    for (const auto& [type, progress] : studies.progress) {
        if (const auto row = studies.RowOf(type)) {
            list.push_back({ { "skillId", row->id }, { "skillPropress", progress } });
        }
    }
    player.Push(2604, { { "Children_1", list } });
    player.Push(2603, StudyCounts(player));
}

ActionParam StudySkill(Call& call)
{
    constexpr int kWithGold = 2, kMultiples[] = { 1, 2, 5 };
    Require(Guilds::Of(call.Who()));
    Player& player = call.Who();
    GuildStudies& studies = player.State<GuildStudies>();
    // The client's id only names the type; the row studied follows from the player's own progress.
    const DataGuildSkill& row = Need(studies.RowOf(Need(Rules::Find<TableGuildSkill>(call.Int("skillId"))).type));
    Require(row.nextLevel > 0);
    for (const int id : row.frontSkill) {
        const DataGuildSkill& needed = Need(Rules::Find<TableGuildSkill>(id));
        Require(studies.RowOf(needed.type)->level >= needed.level);
    }
    RecoverStudies(studies);
    if (call.Int("studyType") == kWithGold) {
        Require(studies.goldSpent < Rules::Setting(kMostGoldStudies));
        Rewards::Take(player, { { Rewards::kGold, row.goldCost } });
        ++studies.goldSpent;
    } else {
        // The count rises after payment: with values of 20 and 10, the day's third study costs 40.
        Rewards::Take(player,
            { { Rewards::kPaidDiamonds, row.diamonCost.at(0) + row.diamonCost.at(1) * studies.diamondsToday } });
        ++studies.diamondsToday;
    }
    // The weights match kMultiples by index, so 5 comes up 3 times in 100.
    const int multiple = kMultiples[call.realm.DrawByWeight({ 80, 17, 3 })];
    studies.progress[row.type] += Rules::Setting(kStudyAward, 2) * multiple;
    Rewards::Give(player, { { Guilds::kCoins, Rules::Setting(kStudyAward, 1) * multiple } });
    PushStudies(player);
    player.Did(Guilds::kStudied, 1, row.type);
    return { { "multiple", multiple } };
}

}

Maybe<const DataGuildSkill> GuildStudies::RowOf(int type) const
{
    // Progress is used up row by row, which needs a type's rows in rising order. If they take 100
    // and 200, 150 lands in the second, as does exactly 100. The last row holds any surplus.
    int rest = progress.contains(type) ? progress.at(type) : 0;
    return Rules::First<TableGuildSkill>([&](const DataGuildSkill& row) {
        return row.type == type && ((rest -= row.progress) < 0 || row.nextLevel < 1);
    });
}

float GuildStudies::ValueOf(int type) const
{
    // An unstudied type gives 0, although RowOf finds its first row.
    const auto row = RowOf(type);
    return row && progress.contains(type) ? row->value : 0;
}

void AddGuildSkillAnswers(Answers& answers)
{
    answers.Add(2602, StudySkill);
    answers.Add(2603, [](Call& call) { return StudyCounts(call.Who()); });
    answers.onTell += PushStudies;
    answers.onNewDay += [](Player& player) { player.State<GuildStudies>().diamondsToday = 0; };
}
