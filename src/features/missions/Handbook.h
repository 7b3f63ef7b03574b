#pragma once

#include "core/player/EventRecords.h"

#include <string>
#include <vector>

class DataUnlockFunctionConfig;

/// The handbook of the game's functions. Each entry has up to three tasks and, once they are done, an award.
namespace Handbook {

inline constexpr int kTaskFinished = 2;

struct Task {
    int id;
    std::string text;
};
std::vector<Task> TasksOf(const DataUnlockFunctionConfig& row);
PlayerEvents::TaskData StateOfTask(int id);
bool CheckTaskState(const DataUnlockFunctionConfig& row); // all are done

bool IsOpen(const DataUnlockFunctionConfig& row);
bool IsTaken(const DataUnlockFunctionConfig& row);
bool IsNew(const DataUnlockFunctionConfig& row);
bool AwardWaits(const DataUnlockFunctionConfig& row);
bool HasNewUnlock();
bool HasRedPoint();

}
