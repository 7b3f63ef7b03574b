/*
 * Handles messages that tell the client that something it holds is out of date. One brings the new
 * values itself and passes them on as an event; the others carry no fields and set off a refresh,
 * a request or a change of scene. AddRefreshMessages has to run before the factory can know these
 * types.
 */
#include "families/RefreshMessages.h"
#include "app/GameRoot.h"
#include "app/GuildScenes.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "core/events/Missions.h"
#include "core/player/PlayerData.h"
#include "features/guild/GVGManager.h"
#include "net/requests/StageRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "tutorial/GuideScript.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/FixedText.h"

namespace {

/// What the player missed on earlier days and can still get.
struct Action2204 final : Message<Action2204, 2204> {
    static constexpr Field Request[] = { { "act_type", Int32 } };
    static constexpr Field Reply[]
        = { { "exp_can_gain", Int32 }, { "banana_can_gain", Int32 }, { "state_byte", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        auto param = MakePtr<EventResourceReturn>();
        param->exp_can_gain = reply.Get<int>("exp_can_gain");
        param->banana_can_gain = reply.Get<int>("banana_can_gain");
        // Assigned from right to left: PlayerData has the state before the event goes out, so a
        // listener finds the same value in both places.
        param->state_byte = PlayerData::Instance().ResourceReturnState = reply.Get<int>("state_byte");
        SendEvent(EID_ResourceFindBackUpdate, param);
    }
};

/// Whoever skips the opening has been given what its lessons would have brought.
struct Action2459 final : Message<Action2459, 2459> {
    void Apply(const ActionResult&) override { GuideScript::MakeUpForDrags(); }
};

// The server has something new

struct Action2656 final : Message<Action2656, 2656> {
    void Apply(const ActionResult&) override { GameRoot::RefreshServerBulletin(); }
};
struct Action2674 final : Message<Action2674, 2674> {
    void Apply(const ActionResult&) override
    {
        // The manager's state is dropped wherever the player is. Only someone in the GVGModeScene
        // is also told so and taken to the main scene.
        GVGManager::Instance().Release();
        if (SceneLoadManager::Instance().GetCurrentScene<GVGModeScene>()) {
            FloatWord::text(Util::FixedText("赛季已重置，请重新进入"));
            MakePtr<MainScene>()->Load();
        }
    }
};
struct Action2684 final : Message<Action2684, 2684> {
    // The message has no fields to update a list from, so the ranking list is asked for anew.
    void Apply(const ActionResult&) override { NetManager::RequestRankingList(); }
};

}

void AddRefreshMessages(ActionFactory& factory)
{
    factory.Add<Action2204, Action2459, Action2656, Action2674, Action2684>();
}
