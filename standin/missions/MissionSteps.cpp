/*
 * Counts steps by mission id, holds them at a target and lets a mission be taken once, when its
 * steps have reached it.
 */
#include "standin/missions/MissionSteps.h"

int MissionSteps::Step(uint32_t id) const
{
    const auto found = steps.find(static_cast<int>(id));
    return found == steps.end() ? 0 : found->second;
}

bool MissionSteps::Advance(uint32_t id, int times, int target)
{
    // With 8 of 10 steps done, 5 more add only 2; at the target the gain is 0.
    const int gain = std::min(times, target - Step(id));
    if (gain > 0) {
        steps[static_cast<int>(id)] += gain;
    }
    return gain > 0;
}

void MissionSteps::Take(uint32_t id, int target)
{
    Require(Step(id) >= target && !Taken(id));
    taken.insert(static_cast<int>(id));
}

ActionParam MissionSteps::Record(uint32_t id) const
{
    return { { "missionId", static_cast<int>(id) }, { "step", Step(id) }, { "taken", Taken(id) } };
}
