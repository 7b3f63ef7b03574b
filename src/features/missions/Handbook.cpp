/*
 * Works out the state of handbook entries from their table rows and the player's event records. An
 * entry goes from open, through its tasks being done, to its award being taken; whether it has
 * been looked at is tracked apart from that. Nothing is stored here, so each call reflects the
 * current records.
 */
#include "features/missions/Handbook.h"

#include "core/Conditions.h"
#include "core/player/PlayerEvents.h"
#include "tables/ClientConfigTables.h"
#include "util/Witness.h"

namespace {

bool IsEntryIn(const std::vector<int>& ids, const DataUnlockFunctionConfig& row)
{
    return std::ranges::count(ids, static_cast<int>(row.Id)) > 0;
}

}

std::vector<Handbook::Task> Handbook::TasksOf(const DataUnlockFunctionConfig& row)
{
    std::vector<Task> tasks { { row.TaskId1, row.TaskDes1 }, { row.TaskId2, row.TaskDes2 },
        { row.TaskId3, row.TaskDes3 } };
    // Unused task slots have ids below 1 and are dropped, so an entry may have fewer than three
    // tasks.
    std::erase_if(tasks, [](const Task& task) { return task.id < 1; });
    return tasks;
}

PlayerEvents::TaskData Handbook::StateOfTask(int id)
{
    for (const auto& task : PlayerEvents::Instance().TaskFunctionList) {
        if (task->Id == id) {
            return *task;
        }
    }
    // A task that isn't in the list yields a default TaskData instead of an error.
    return {};
}

bool Handbook::CheckTaskState(const DataUnlockFunctionConfig& row)
{
    // True for an entry without tasks, so its award waits as soon as it is open.
    return std::ranges::all_of(
        TasksOf(row), [](const Task& task) { return StateOfTask(task.id).State == kTaskFinished; });
}

bool Handbook::IsOpen(const DataUnlockFunctionConfig& row) { return CondtionSystem::CheckUnlockSystem(row.CondType); }

bool Handbook::IsTaken(const DataUnlockFunctionConfig& row)
{
    return IsEntryIn(PlayerEvents::Instance().GetFunctionAwardList, row);
}

bool Handbook::IsNew(const DataUnlockFunctionConfig& row)
{
    return IsOpen(row) && !IsEntryIn(PlayerEvents::Instance().GetFunctionLookStateList, row);
}

bool Handbook::AwardWaits(const DataUnlockFunctionConfig& row)
{
    return IsOpen(row) && CheckTaskState(row) && !IsTaken(row);
}

bool Handbook::HasNewUnlock() { return std::ranges::any_of(TableUnlockFunctionConfig::Instance().Values(), IsNew); }

bool Handbook::HasRedPoint() { return Witness::Any(TableUnlockFunctionConfig::Instance().Values(), AwardWaits); }
