#pragma once

#include "core/player/EventRecords.h"

#include <string>
#include <vector>

class DataEvent15_Mission;
class DataEvent19Exchange;

struct MissionConfig {
    enum State { Open, Done, Claimed };

    /// The `MissionType` that it counts.
    int Condition() const { return Parameter(0, 0); }
    /// How much of that it takes; for a mission that is bought, its price.
    int Target() const { return Parameter(1, 0); }
    int Parameter(size_t entry, size_t place) const;
    /// A claimed mission was done at least once.
    int Times() const { return taskData.State > Done ? std::max(taskData.Count, 1) : taskData.Count; }
    int FirstAwardCount() const;
    std::string WitnessName() const;

    const DataEvent15_Mission* config = nullptr;
    PlayerEvents::TaskData taskData;
};

/// The missions of an activity, a number of `EEventType`.
struct EventTasks {
    using Missions = std::vector<MissionConfig>;

    /// Empty while the activity doesn't run.
    static Missions ReadData(int type);
    static bool AnyDone(const Missions& missions);
    static bool AnyDone(int type) { return AnyDone(ReadData(type)); }
};

struct ExchangeConfig {
    bool IsUsedUp() const;
    bool IsAffordable() const;
    std::string WitnessName() const;

    const DataEvent19Exchange* config = nullptr;
    PlayerEvents::LimitDataWithRed ExchangeData;
};

/// The trades of an activity.
struct EventTrades {
    /// Empty while the activity doesn't run.
    static std::vector<ExchangeConfig> ReadData(int type);
    /// One for which the player wants a red dot can be made.
    static bool AnyReminds(int type);
};
