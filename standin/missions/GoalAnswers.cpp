/*
 * Keeps a new player's goals for the first days and the handbook with its tasks, and answers the
 * client's requests about both. Progress comes in two ways: through kMissionStep deeds, and
 * through the client's own reports, which count only for kinds that IsCountedHere denies. Both end
 * in Advance on the player's saved state. A claim marks the award as taken, presents it and tells
 * the client the new state. Goals close after their last unlock day, when MailGoals sends what was
 * reached but not claimed; the handbook has no such end.
 */
#include "families/GoalAnswers.h"
#include "standin/Openings.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/missions/MissionSteps.h"
#include "standin/social/chat/Mail.h"
#include "tables/ClientConfigTables.h"
#include "tables/missions/NewcomerTables.h"
#include "util/text/ServerText.h"

namespace {

// --- the goals of the first days

constexpr int kExtraLimits = 20031, kExtraAwards = 20032; // settings

struct FirstGoals : MissionSteps {
    static constexpr auto kSavedAs = "first goals";
    void Keep(Keeper& keep) { keep(steps, taken, extras); }
    // Indices from 0, shared by the limits in kExtraLimits and the award list of GoalExtras.
    std::set<int> extras;
};

// True up to and including the largest unlockDay in the table: with a last unlockDay of 7, day 7
// still runs and day 8 doesn't. With an empty table no goals run.
bool GoalsRun(const Player& player)
{
    return std::ranges::any_of(Rules::Rows<TableNewbeeDayMission>(),
        [&](const DataNewbeeDayMission& row) { return row.unlockDay >= player.DayOfLife(); });
}

// A goal moves only from its own unlock day until the goals end, so the steps stand still once
// MailGoals may pay them out. The result tells the caller whether a push is due.
bool AdvanceGoal(Player& player, const DataNewbeeDayMission& row, int times)
{
    return row.unlockDay <= player.DayOfLife() && GoalsRun(player)
        && player.State<FirstGoals>().Advance(row.missionID, times, MissionParam::Count(row.paramList));
}

void PushGoals(Player& player)
{
    if (!GoalsRun(player)) {
        return;
    }
    const FirstGoals& goals = player.State<FirstGoals>();
    ActionParam::List records;
    for (const DataNewbeeDayMission& row : Rules::Rows<TableNewbeeDayMission>()) {
        if (row.unlockDay <= player.DayOfLife()) {
            records.push_back(goals.Record(row.missionID));
        }
    }
    std::vector<std::string> extras;
    // The number of limits isn't stored; the first one that isn't above 0 ends the list. With two
    // limits and only the second extra taken, the client gets "0,1".
    for (int i = 0; Rules::Setting(kExtraLimits, static_cast<size_t>(i)) > 0; ++i) {
        extras.emplace_back(goals.extras.contains(i) ? "1" : "0");
    }
    player.Push(2462, { { "Children_1", records } });
    player.Push(2463, { { "taken", Text::Join(extras, ",") } });
}

ActionParam ReportGoals(Call& call)
{
    // Each entry holds two numbers, a mission id and the steps to add, not a total.
    for (const Ints& report : ServerText::Entries(call.Text("missionInfoStr"), 2)) {
        const DataNewbeeDayMission& row = Need(Rules::Find<TableNewbeeDayMission>(report[0]));
        // Kinds with a deed of their own already reach CountForGoals; adding the report as well
        // would count them twice.
        if (!IsCountedHere(MissionParam::Kind(row.paramList))) {
            AdvanceGoal(call.Who(), row, report[1]);
        }
    }
    PushGoals(call.Who());
    return {};
}

/// The gold of these awards stands in the tables as it is given.
ActionParam PresentGoalAward(Call& call, const Ints& award)
{
    Rewards::Present(call, { { award.at(0), award.at(1) } });
    // Callers mark the award as taken before they come here, so this push already shows it that
    // way.
    PushGoals(call.Who());
    return {};
}

ActionParam ClaimGoal(Call& call)
{
    const DataNewbeeDayMission& row = Need(Rules::Find<TableNewbeeDayMission>(call.Int("missionId")));
    call.Who().State<FirstGoals>().Take(row.missionID, MissionParam::Count(row.paramList));
    return PresentGoalAward(call, row.award);
}

// Pairs of item and amount; the position of a pair is also the index of its limit in kExtraLimits.
IntLists GoalExtras() { return ServerText::Entries(Need(Rules::Find<TableClientConfig>(kExtraAwards)).value, 2); }

/// False when it isn't reached or has been taken before.
bool TryTakeExtra(FirstGoals& goals, int index)
{
    // The score isn't stored but summed anew from the goals that reached their target, claimed or
    // not. With goals of 10, 10 and 20 points and only the first two reached, it is 20.
    int score = 0;
    for (const DataNewbeeDayMission& row : Rules::Rows<TableNewbeeDayMission>()) {
        score += goals.Step(row.missionID) >= MissionParam::Count(row.paramList) ? row.Score : 0;
    }
    // The index is inserted only when the score suffices, and inserting it a second time gives
    // false, so a true result also means it has just been marked.
    return score >= Rules::Setting(kExtraLimits, static_cast<size_t>(index)) && goals.extras.insert(index).second;
}

ActionParam ClaimGoalExtra(Call& call)
{
    const IntLists awards = GoalExtras();
    const int index = call.Int("index");
    // The order matters: the bounds are tested before the index is used for a setting or put into
    // the saved set.
    Require(index >= 0 && index < std::ssize(awards) && TryTakeExtra(call.Who().State<FirstGoals>(), index));
    return PresentGoalAward(call, awards[static_cast<size_t>(index)]);
}

/// What he reached in the first days and didn't take.
void MailGoals(Player& player)
{
    if (player.IsInvented() || GoalsRun(player)) {
        return;
    }
    FirstGoals& goals = player.State<FirstGoals>();
    Rewards::Items untaken;
    for (const DataNewbeeDayMission& row : Rules::Rows<TableNewbeeDayMission>()) {
        if (goals.Step(row.missionID) >= MissionParam::Count(row.paramList) && !goals.Taken(row.missionID)) {
            // Marked at once, since later new days run this again and would mail the same award a
            // second time.
            goals.taken.insert(static_cast<int>(row.missionID));
            untaken[row.award.at(0)] += row.award.at(1);
        }
    }
    // The index has to move on for extras that fail too, or later awards would be tested against
    // the wrong limit.
    for (int index = 0; const Ints& award : GoalExtras()) {
        if (TryTakeExtra(goals, index++)) {
            untaken[award[0]] += award[1];
        }
    }
    Mail::SendUntaken(player, "新手目标", untaken);
}

void CountForGoals(Player& player, int times, int type)
{
    bool changed = false;
    for (const DataNewbeeDayMission& row : Rules::Rows<TableNewbeeDayMission>()) {
        // The |= evaluates its right side for each row; a short-circuiting || on changed would
        // stop after the first goal that advanced.
        changed |= MissionParam::Kind(row.paramList) == type && AdvanceGoal(player, row, times);
    }
    if (changed) {
        PushGoals(player);
    }
}

// --- the handbook

using HandbookRow = DataUnlockFunctionConfig;

struct Handbook : MissionSteps { // the steps are those of tasks; entries are taken
    static constexpr auto kSavedAs = "handbook";
    void Keep(Keeper& keep) { keep(steps, taken, seen); }
    // Entry ids, as in taken, while steps has task ids as keys. Claims therefore insert into taken
    // directly instead of calling Take with one id for both.
    std::set<int> seen;
};

// The cell refers into the table row, so a task must not outlive that row. It gives kind and
// target through MissionParam and, if it has a third list, the params that count.
struct EntryTask {
    uint32_t id;
    const IntLists& cell;
};

std::vector<EntryTask> TasksOfEntry(const HandbookRow& row)
{
    std::vector<EntryTask> tasks;
    // The pairs hold pointers to the row's own lists; a reference to a list copied into a pair
    // would dangle once the loop is over.
    for (const auto& [id, cell] : { std::pair(row.TaskId1, &row.paramList1), std::pair(row.TaskId2, &row.paramList2),
             std::pair(row.TaskId3, &row.paramList3) }) {
        // Slots without a positive id are unused, so an entry has from zero to three tasks.
        if (id > 0) {
            tasks.push_back({ static_cast<uint32_t>(id), *cell });
        }
    }
    return tasks;
}

ActionParam HandbookIds(const std::set<int>& ids)
{
    ActionParam::List list;
    for (const int id : ids) {
        list.push_back({ { "id", id } });
    }
    return { { "list", list } };
}

void PushHandbookTasks(Player& player)
{
    constexpr int kFinished = 2;
    ActionParam::List tasks;
    for (const HandbookRow& row : Rules::Rows<TableUnlockFunctionConfig>()) {
        for (const EntryTask& task : TasksOfEntry(row)) {
            const int step = player.State<Handbook>().Step(task.id), target = MissionParam::Count(task.cell);
            tasks.push_back({ { "Id", static_cast<int>(task.id) }, { "TypeId", MissionParam::Kind(task.cell) },
                { "Step", step }, { "State", step >= target ? kFinished : 0 }, { "Count", target } });
        }
    }
    player.Push(5070, { { "Tasks", tasks } });
}

/// What he did before an entry opened counts too.
void CountForHandbook(Player& player, int times, int type, int param)
{
    bool changed = false;
    for (const HandbookRow& row : Rules::Rows<TableUnlockFunctionConfig>()) {
        for (const EntryTask& task : TasksOfEntry(row)) {
            // With fewer than three lists any param will do; with a third list of { 3, 5 }, param
            // 5 fits and 4 doesn't.
            const bool fits = task.cell.size() < 3 || std::ranges::count(task.cell[2], param) > 0;
            changed |= MissionParam::Kind(task.cell) == type && fits
                && player.State<Handbook>().Advance(task.id, times, MissionParam::Count(task.cell));
        }
    }
    if (changed) {
        PushHandbookTasks(player);
    }
}

ActionParam ClaimHandbookEntry(Call& call)
{
    Handbook& handbook = call.Who().State<Handbook>();
    const HandbookRow& row = Need(Rules::Find<TableUnlockFunctionConfig>(call.Int("id")));
    // This holds for an empty list, so an entry without tasks can be claimed right away.
    Require(std::ranges::all_of(TasksOfEntry(row),
        [&](const EntryTask& task) { return handbook.Step(task.id) >= MissionParam::Count(task.cell); }));
    // Marks the entry before its award is presented, and makes a repeated claim fail.
    Require(handbook.taken.insert(call.Int("id")).second);
    Rewards::Present(call, Rewards::FromTable(row.Award));
    return HandbookIds(handbook.taken);
}

/// He has read all of it, and done what it asks for.
void ReadHandbook(Player& veteran)
{
    Handbook& handbook = veteran.State<Handbook>();
    std::vector<int> entries;
    for (const HandbookRow& row : Rules::Rows<TableUnlockFunctionConfig>()) {
        entries.push_back(static_cast<int>(row.Id));
        for (const EntryTask& task : TasksOfEntry(row)) {
            // Set outright instead of through Advance, so the step equals the target whatever
            // stood there before.
            handbook.steps[static_cast<int>(task.id)] = MissionParam::Count(task.cell);
        }
    }
    // Has to copy the entries before the next line moves them away.
    handbook.seen = { entries.begin(), entries.end() };
    handbook.taken = Veteran::Taken(std::move(entries));
}

void AddHandbook(Answers& answers)
{
    answers.onVeteran += ReadHandbook;
    answers.Add(5071, ClaimHandbookEntry);
    answers.Add(5076, [](Call& call) -> ActionParam {
        // Keeps ids that the table doesn't have out of the saved set.
        Require(Rules::Find<TableUnlockFunctionConfig>(call.Int("id")));
        call.Who().State<Handbook>().seen.insert(call.Int("id"));
        return { { "seen", true }, { "id", call.Int("id") } };
    });
    answers.Add(5033, [](Call& call) -> ActionParam {
        if (!IsCountedHere(call.Int("MissionType"))) {
            CountForHandbook(call.Who(), call.Int("step"), call.Int("MissionType"), call.Int("param"));
        }
        return {};
    });
    // This deed carries no param, so -1 stands in for it and fits the tasks that have no list of
    // params.
    answers.OnDeed(Deeds::kMissionStep) +=
        [](Player& player, int times, int type) { CountForHandbook(player, times, type, -1); };
    answers.onTell += [](Player& player) {
        PushHandbookTasks(player);
        player.Push(5071, HandbookIds(player.State<Handbook>().taken));
        player.Push(5077, HandbookIds(player.State<Handbook>().seen));
    };
}

}

void AddGoalAnswers(Answers& answers)
{
    answers.Add(2464, ReportGoals);
    answers.Add(2465, ClaimGoal);
    answers.Add(2466, ClaimGoalExtra);
    // AddMissionAnswers raises this deed, with the mission type as its last argument, for the
    // deeds it counts.
    answers.OnDeed(Deeds::kMissionStep) += CountForGoals;
    answers.onTell += PushGoals;
    answers.onNewDay += MailGoals;
    AddHandbook(answers);
}
