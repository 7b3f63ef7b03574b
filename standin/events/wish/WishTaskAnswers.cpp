/*
 * Tracks the daily tasks of the wish event and the milestones they lead to. Deeds elsewhere in the
 * game advance the tasks of a matching type, taking a finished task adds its liveness, and the sum
 * opens milestones. Progress lives in WishTasks, which is emptied on a new day and also when
 * another run of the event begins. At the end of a day, awards that were reached but not taken are
 * gathered up.
 */
#include "families/WishTaskAnswers.h"

#include "core/MissionType.h"
#include "standin/events/wish/Wishes.h"
#include "standin/missions/MissionSteps.h"
#include "tables/events/WishTables.h"
#include "util/text/ServerText.h"

namespace {

/// They begin anew each day.
struct WishTasks : MissionSteps {
    static constexpr auto kSavedAs = "wish tasks";
    void Keep(Keeper& keep) { keep(steps, taken, activity, liveness, milestones); }
    int activity = 0, liveness = 0;
    std::set<int> milestones; // taken, from 1
};

// The first list holds the task's type and the second its goal; at() throws if a row lacks either.
int GoalOfWishTask(const DataWishTask& task) { return task.paramList.at(1).at(0); }

void PushWishTasks(Player& player)
{
    const WishTasks& tasks = Wishes::StateOf<WishTasks>(player);
    player.Push(4014,
        { { "liveness", tasks.liveness }, { "stepsTaken", ServerText::Joined(tasks.milestones) },
            { "progress", Wishes::PairText(tasks.steps) }, { "tasksTaken", ServerText::Joined(tasks.taken) } });
}

void CountForWishTasks(Player& player, int times, int type)
{
    for (const DataWishTask* task : Wishes::Rows<TableWishTask>(player)) {
        if (task->paramList.at(0).at(0) == type
            && Wishes::StateOf<WishTasks>(player).Advance(task->id, times, GoalOfWishTask(*task))) {
            PushWishTasks(player);
        }
    }
}

ActionParam TakeWishTask(Call& call)
{
    const DataWishTask& task = Need(Rules::Find<TableWishTask>(call.Int("slot")));
    WishTasks& tasks = Wishes::StateOf<WishTasks>(call.Who());
    tasks.Take(task.id, GoalOfWishTask(task));
    tasks.liveness += task.liveness;
    Rewards::Present(call, Rewards::FromTable(task.Award));
    PushWishTasks(call.Who());
    return {};
}

ActionParam TakeWishMilestone(Call& call)
{
    const int number = call.Int("slot");
    const DataWishTaskProcess* step = Wishes::At(Wishes::Rows<TableWishTaskProcess>(call.Who()), number - 1);
    WishTasks& tasks = Wishes::StateOf<WishTasks>(call.Who());
    // Liveness is compared first, so a milestone asked for too early isn't marked as taken.
    Require(tasks.liveness >= step->liveness && tasks.milestones.insert(number).second);
    Rewards::Present(call, Rewards::FromTable(step->Award));
    PushWishTasks(call.Who());
    return {};
}

void TakeAllWishTasks(Player& player, Rewards::Items& untaken)
{
    WishTasks& tasks = Wishes::StateOf<WishTasks>(player);
    // Tasks come before milestones because their liveness counts towards them: with 80 points, an
    // untaken task worth 20 still opens the milestone at 100.
    for (const DataWishTask* task : Wishes::Rows<TableWishTask>(player)) {
        if (tasks.Step(task->id) >= GoalOfWishTask(*task) && !tasks.Taken(task->id)) {
            tasks.taken.insert(static_cast<int>(task->id));
            tasks.liveness += task->liveness;
            Rewards::Add(untaken, Rewards::FromTable(task->Award));
        }
    }
    for (int number = 1; const DataWishTaskProcess* step : Wishes::Rows<TableWishTaskProcess>(player)) {
        if (tasks.liveness >= step->liveness && tasks.milestones.insert(number).second) {
            Rewards::Add(untaken, Rewards::FromTable(step->Award));
        }
        ++number;
    }
}

}

void AddWishTaskAnswers(Answers& answers)
{
    answers.Add(4013, TakeWishMilestone);
    answers.Add(4015, TakeWishTask);
    // This deed brings the mission type as its last argument, so the function fits as it is.
    answers.OnDeed(Deeds::kMissionStep) += CountForWishTasks;
    for (const auto& [deed, type] :
        { std::pair(Deeds::kDuelWon, MissionType::WinBattle), std::pair(Deeds::kDuelFought, MissionType::完成战斗) }) {
        // Duels ignore that argument and use a fixed type instead. It is captured by value because
        // the handler outlives the loop.
        answers.OnDeed(deed) +=
            [kind = static_cast<int>(type)](Player& player, int times, int) { CountForWishTasks(player, times, kind); };
    }
    answers.onTellOpen += PushWishTasks;
    answers.onDayEnds += TakeAllWishTasks;
    // This also sets the activity to 0, so the next Wishes::StateOf fills it in again.
    answers.onNewDay += [](Player& player) { player.State<WishTasks>() = {}; };
}
