/*
 * Keeps the progress of activity tasks, tells the client of it and hands out the awards. Game
 * events come in through CountForActivities, purchases through BuyActivityTask, and logins are
 * counted by TaskProgress itself on its first call of a day. Most paths reach the saved steps
 * through TaskProgress, because it also begins the daily tasks anew. Awards are given at once,
 * claimed by the player, or gathered as untaken when the day or the event ends.
 */
#include "families/ActivityTaskAnswers.h"
#include "standin/Rules.h"
#include "standin/events/activity/ActivityRun.h"
#include "standin/missions/MissionSteps.h"
#include "tables/events/Event15Tables.h"

namespace {

using Task = DataEvent15_Mission;

// The types whose tasks are counted from game events, listed for the client, claimable and settled
// at the end. CountForActivities and TakeAllDailyTasks skip tasks of other types.
constexpr int kTaskActivities[] = { EEventType::WelfareDrop, EEventType::ActivityTask, EEventType::LimitHeroTask,
    EEventType::EveryDayLogin, EEventType::Zillionaire, EEventType::BumperHarvestTask, EEventType::FestivalEvent,
    EEventType::SpringFestival };
// Both have their own way in, so CountForActivities turns them away; otherwise a login or payment
// could be counted twice.
constexpr int kCountsLogins = 18, kCountsPayments = 81; // beside the `MissionType`s
constexpr int kDailyCycle = 1;

struct TaskBook {
    void Keep(Keeper& keep) { keep(progress, day); }
    MissionSteps progress;
    // The 0 of a new book differs from today, so the first look at it already counts a login.
    int day = 0; // on which he was last here
};
struct TaskBooks : PerRun<TaskBook> {
    static constexpr auto kSavedAs = "activity tasks";
};

// The first list of `EventType` holds the condition. The second holds the target or, for a
// purchase, its price.
int ConditionOf(const Task& task) { return task.EventType.at(0).at(0); }

/// Drops and purchases pay each time they happen, `Count` times over; other tasks are claimed once, at their target.
bool PaysAtOnce(const Task& task)
{
    return task.TypeId == EEventType::WelfareDrop || ConditionOf(task) == kCountsPayments;
}

// For tasks that pay at once the target is the number of payments: with a `Count` of 5 the fifth
// is the last.
int TargetOf(const Task& task) { return PaysAtOnce(task) ? task.Count : task.EventType.at(1).at(0); }

std::vector<const Task*> TasksOf(int type)
{
    std::vector<const Task*> tasks;
    for (const Task& task : Rules::Rows<TableEvent15_Mission>()) {
        if (task.TypeId == type) {
            tasks.push_back(&task);
        }
    }
    return tasks;
}

/// Daily ones have been mailed on their day.
void AddUntakenTasks(Player& player, int type, Rewards::Items& untaken)
{
    // The run must still be on when this is called: Running refuses otherwise, and in a later run
    // the book would be empty. Going round TaskProgress leaves the steps as they stand, without
    // beginning a new day.
    const MissionSteps& progress = player.State<TaskBooks>().Running(player, type).progress;
    for (const Task* task : TasksOf(type)) {
        if (task->Cycle != kDailyCycle && !PaysAtOnce(*task) && progress.Step(task->Id) >= TargetOf(*task)
            && !progress.Taken(task->Id)) {
            Rewards::Add(untaken, Rewards::FromTable(task->award));
        }
    }
}

/// As of today; nothing while the activity doesn't run.
Maybe<MissionSteps> TaskProgress(Player& player, int type)
{
    const Maybe<TaskBook> book = player.State<TaskBooks>().Of(player, type);
    if (!book) {
        return nullptr;
    }
    // True once a day, at the first call. Daily tasks are wiped before the login is counted, since
    // the other order would erase today's login from a daily login task.
    if (std::exchange(book->day, ServerTime::Today()) != ServerTime::Today()) {
        for (const Task* task : TasksOf(type)) {
            if (task->Cycle == kDailyCycle) {
                book->progress.steps.erase(static_cast<int>(task->Id));
                book->progress.taken.erase(static_cast<int>(task->Id));
            }
            if (ConditionOf(*task) == kCountsLogins) {
                book->progress.Advance(task->Id, 1, TargetOf(*task));
            }
        }
    }
    return &book->progress;
}

/// He was there on each day that counts.
void CountPastLogins(Player& player)
{
    for (const int type : kTaskActivities) {
        if (const auto progress = TaskProgress(player, type)) {
            // The days before today: a run begun on day 10 gives 4 on day 14. Today's login was
            // added by TaskProgress just above, which makes 5. A non-null progress also means that
            // the activity runs, so its start can be read.
            const int past = ServerTime::Today() - ServerTime::DayOf(Activities::Running(player, type)->start);
            for (const Task* task : TasksOf(type)) {
                if (ConditionOf(*task) == kCountsLogins && task->Cycle != kDailyCycle) {
                    progress->Advance(task->Id, past, TargetOf(*task));
                }
            }
        }
    }
}

// `Count` scales the steps to the task's own `Count`, rounded down: step 3 of 6 with a `Count` of
// 2 gives 3 * 2 / 6 = 1. For tasks that pay at once both are the same number, so it is the step
// itself. The `max` keeps a target of 0 from dividing by zero.
ActionParam TaskRecord(const MissionSteps& progress, const Task& task)
{
    enum { kOpen, kDone, kClaimed };
    const int step = progress.Step(task.Id), target = TargetOf(task);
    // A task that pays at once goes straight from open to claimed, as nothing is left to collect.
    const int state = step < target ? kOpen : progress.Taken(task.Id) || PaysAtOnce(task) ? kClaimed : kDone;
    // The limited events' page shows the count as what has been paid out.
    const int times
        = task.TypeId == EEventType::ActivityTask ? int { state == kClaimed } : step * task.Count / std::max(target, 1);
    return { { "isUpdate", 1 }, { "Id", static_cast<int>(task.Id) }, { "TypeId", task.TypeId }, { "Step", step },
        { "State", state }, { "Count", times } };
}

void PushActivityTasks(Player& player)
{
    ActionParam::List records;
    for (const int type : kTaskActivities) {
        if (const auto progress = TaskProgress(player, type)) {
            for (const Task* task : TasksOf(type)) {
                records.push_back(TaskRecord(*progress, *task));
            }
        }
    }
    player.Push(5027, { { "Tasks", records } });
}

void CountForActivities(Player& player, int times, int condition)
{
    if (player.IsInvented() || times < 1 || condition == kCountsLogins || condition == kCountsPayments) {
        return;
    }
    ActionParam::List changed;
    for (const Task& task : Rules::Rows<TableEvent15_Mission>()) {
        const bool counts = ConditionOf(task) == condition && std::ranges::count(kTaskActivities, task.TypeId) > 0;
        const auto progress = counts ? TaskProgress(player, task.TypeId) : nullptr;
        // Kept so that the award is paid for the steps really added and not for the times
        // reported: 2 before and 5 after give three awards.
        const int before = progress ? progress->Step(task.Id) : 0;
        if (progress && progress->Advance(task.Id, std::min(times, TargetOf(task)), TargetOf(task))) {
            changed.push_back(TaskRecord(*progress, task));
            if (PaysAtOnce(task)) {
                Rewards::Give(player, Rewards::FromTable(task.award, progress->Step(task.Id) - before));
            }
        }
    }
    if (!changed.empty()) {
        player.Push(5027, { { "Tasks", changed } });
    }
}

ActionParam ClaimActivityTask(Call& call)
{
    const Task& task = Need(Rules::Find<TableEvent15_Mission>(call.Int("Id")));
    const auto progress = TaskProgress(call.Who(), call.Int("type"));
    // Tasks that pay at once are refused, because their awards went out as the steps were counted.
    Require(progress && task.TypeId == call.Int("type") && !PaysAtOnce(task));
    progress->Take(task.Id, TargetOf(task));
    Rewards::Present(call, Rewards::FromTable(task.award));
    return TaskRecord(*progress, task);
}

/// The request names the task by its price.
ActionParam BuyActivityTask(Call& call)
{
    const int type = call.Int("typeId"), price = call.Int("count");
    // Of two purchases with the same type and price, the first in the table is taken.
    const Task& task = Need(Rules::First<TableEvent15_Mission>([&](const Task& each) {
        return each.TypeId == type && ConditionOf(each) == kCountsPayments && each.EventType.at(1).at(0) == price;
    }));
    const auto progress = TaskProgress(call.Who(), type);
    // `Count` is how often it may be bought. Payment follows this check and precedes the step, so
    // if it throws, no purchase is counted.
    Require(progress && progress->Step(task.Id) < task.Count);
    Rewards::Take(call.Who(), { { Rewards::kPaidDiamonds, price } });
    progress->Advance(task.Id, 1, task.Count);
    Rewards::Present(call, Rewards::FromTable(task.award));
    PushActivityTasks(call.Who());
    return {};
}

/// Those that begin anew each day.
void TakeAllDailyTasks(Player& player, Rewards::Items& untaken)
{
    for (const Task& task : Rules::Rows<TableEvent15_Mission>()) {
        const bool isDaily = task.Cycle == kDailyCycle && std::ranges::count(kTaskActivities, task.TypeId) > 0;
        // Has to run while Today() still gives the day that ends. On the next day TaskProgress
        // would erase the daily steps before they could be read here.
        const auto progress = isDaily && !PaysAtOnce(task) ? TaskProgress(player, task.TypeId) : nullptr;
        // The insertion both tests and marks the task as taken, so a second call adds nothing.
        if (progress && progress->Step(task.Id) >= TargetOf(task)
            && progress->taken.insert(static_cast<int>(task.Id)).second) {
            Rewards::Add(untaken, Rewards::FromTable(task.award));
        }
    }
}

}

void AddActivityTaskAnswers(Answers& answers)
{
    answers.AddWhen(
        5032, [](Call& call) { return std::ranges::count(kTaskActivities, call.Int("type")) > 0; }, ClaimActivityTask);
    answers.Add(5037, BuyActivityTask);
    answers.OnDeed(Deeds::kMissionStep) += CountForActivities;
    // The second way into CountForActivities, beside the deed: steps that the client reports,
    // unless IsCountedHere holds for their type.
    answers.onAnswered[5033] += [](Call& call) {
        if (!IsCountedHere(call.Int("MissionType"))) {
            CountForActivities(call.Who(), call.Int("step"), call.Int("MissionType"));
        }
    };
    answers.onTellOpen += PushActivityTasks;
    answers.onVeteran += CountPastLogins;
    answers.onDayEnds += TakeAllDailyTasks;
    for (const int type : kTaskActivities) {
        // The type is captured by value, as the handler outlives the loop.
        answers.onEventEnds[type] +=
            [type](Player& player, Rewards::Items& untaken) { AddUntakenTasks(player, type, untaken); };
    }
}
