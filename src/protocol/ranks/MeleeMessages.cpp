/*
 * Exchanges the arcade's missions with the server. Progress and award requests go out with no
 * handling of a reply here; the mission list changes only when push 2613 arrives, which refills
 * the list in MeleeMissionManager and then sends EID_UpdateMeleeMission.
 */
#include "families/MeleeMessages.h"

#include "core/events/Ranks.h"
#include "features/missions/MeleeMissionManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"

namespace {

/// Progress in the arcade's missions: "id,step,value;…".
struct Action2611 final : Message<Action2611, 2611> {
    static constexpr Field Request[] = { { "missionInfoStr", String } };
};

/// Takes a mission's award (type 1), or draws another in its place (2).
struct Action2612 final : Message<Action2612, 2612> {
    static constexpr Field Request[] = { { "type", Int32 }, { "missionId", Int32 } };
};

/// Push: today's missions.
struct Action2613 final : Message<Action2613, 2613> {
    static constexpr Field Mission[]
        = { { "missionId", Int32 }, { "step", Int32 }, { "isGet", Int32 }, { "refreshTime", Ticks } };
    static constexpr Field Reply[] = { { "missions", List, Mission } };
    void Apply(const ActionResult& reply) override
    {
        // A reference to the manager's own list, so it is refilled in place. Each push is the full
        // set: clearing first drops missions that are no longer sent, and an empty push leaves an
        // empty list.
        std::vector<MeleeMissionInfo>& missions = MeleeMissionManager::Instance().missionList;
        missions.clear();
        for (const ActionResult& each : reply.GetList("missions")) {
            missions.push_back({ each.Get<int>("missionId"), each.Get<int>("step"), each.Get<int>("isGet") > 0,
                each.Get<DateTime>("refreshTime") });
        }
        SendEvent(EID_UpdateMeleeMission);
    }
};

}

void AddMeleeMessages(ActionFactory& all) { all.Add<Action2611, Action2612, Action2613>(); }
