#pragma once

#include "standin/Rewards.h"

namespace Deeds {

/// What the server itself counts for missions of every sort; the subject is a `MissionType`. What happens inside a duel
/// the client reports.
inline constexpr Deed kMissionStep { "mission step" };
inline constexpr Deed kLivenessChestTaken { "liveness chest taken" }; // the chest

}

/// Of a `MissionType`. What the server counts itself would count twice if it took the client's word too.
bool IsCountedHere(int missionType);

/// How far a player is with the missions of one table.
struct MissionSteps {
    void Keep(Keeper& keep) { keep(steps, taken); }

    int Step(uint32_t id) const;
    bool Taken(uint32_t id) const { return taken.contains(static_cast<int>(id)); }
    /// Never beyond the target. False when nothing has changed.
    bool Advance(uint32_t id, int times, int target);
    /// Refuses unless it is reached and not yet taken.
    void Take(uint32_t id, int target);
    /// As the pushes of main missions and goals list it.
    ActionParam Record(uint32_t id) const;

    std::map<int, int> steps;
    std::set<int> taken;
};
