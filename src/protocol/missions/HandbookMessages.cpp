/*
 * Keeps the handbook's tasks, awards and viewed entries, the questionnaire flags and the pop-up
 * switches in step with the server. Task records are replaced as a group, while the two id lists
 * in PlayerEvents only grow, through AddHandbookId, which keeps out duplicates. Action5076 and
 * Action5077 feed the same list of viewed entries, one by a single id and the other by a whole
 * list. Apart from Action5048, which just stores two flags, the replies that are applied end with
 * an event.
 */
#include "families/HandbookMessages.h"
#include "core/events/Home.h"
#include "core/events/Missions.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPurchases.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "ui/framework/Overlays.h"

namespace {

constexpr Wire::Field kHandbookEntry[] = { { "id", Wire::Int32 } };

void AddHandbookId(std::vector<int>& known, int id)
{
    // Keeps the ids unique and in order of arrival: with 3 and 5 known, another 5 changes nothing
    // and a 7 gives 3, 5, 7. The search is linear.
    if (std::ranges::count(known, id) == 0) {
        known.push_back(id);
    }
}

void AddHandbookIds(std::vector<int>& known, const ActionResult& reply)
{
    // Merges instead of replacing, so an id that is missing from the reply stays known, and an
    // empty reply changes nothing.
    for (const ActionResult& entry : reply.GetList("list")) {
        AddHandbookId(known, entry.Get<int>("id"));
    }
}

/// The tasks of the handbook. An empty list keeps those that are known.
struct Action5070 final : Message<Action5070, 5070> {
    static constexpr Field Task[]
        = { { "Id", Int32 }, { "TypeId", Int32 }, { "Step", Int32 }, { "State", Int32 }, { "Count", Int32 } };
    static constexpr Field Reply[] = { { "Tasks", PlainList, Task } };
    void Apply(const ActionResult& reply) override
    {
        if (!reply.GetList("Tasks").empty()) {
            PlayerEvents::Instance().TaskFunctionList.clear();
        }
        for (const ActionResult& task : reply.GetList("Tasks")) {
            // The five numbers go in by position and are all int, so a changed order would compile
            // and put the values in the wrong members.
            PlayerEvents::Instance().TaskFunctionList.push_back(
                MakePtr<PlayerEvents::TaskData>(PlayerEvents::TaskData { task.Get<int>("Id"), task.Get<int>("TypeId"),
                    task.Get<int>("Step"), task.Get<int>("State"), task.Get<int>("Count") }));
        }
        SendEvent(EID_UpateFunctionTask);
    }
};

struct Action5071 final : Message<Action5071, 5071> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "list", PlainList, kHandbookEntry } };
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        // The caller's parameter is named Id, but the wire field is id. This override translates
        // between the two spellings.
        FieldCodec::WriteRequest(writer, Request, { { "id", actionParam.Get<int>("Id") } });
    }
    void Apply(const ActionResult& reply) override
    {
        // The same reply may come twice without harm, as ids already in the list are not added
        // again.
        AddHandbookIds(PlayerEvents::Instance().GetFunctionAwardList, reply);
        SendEvent(EID_UpateFunctionAward);
    }
};

/// An entry was looked at. After a "no" the reply ends.
struct Action5076 final : Message<Action5076, 5076> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "seen", Bool }, { "id", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The id is on the wire only after a yes, so it may be read only inside this branch. The
        // event goes out in both cases.
        if (reply.Get<bool>("seen")) {
            AddHandbookId(PlayerEvents::Instance().GetFunctionLookStateList, reply.Get<int>("id"));
        }
        SendEvent(EID_UpateFunctionTask);
    }
};

struct Action5077 final : Message<Action5077, 5077> {
    static constexpr Field Reply[] = { { "list", PlainList, kHandbookEntry } };
    void Apply(const ActionResult& reply) override
    {
        // Action5076 adds to this list too. It doesn't matter which reply comes first, because
        // duplicates are left out.
        AddHandbookIds(PlayerEvents::Instance().GetFunctionLookStateList, reply);
        SendEvent(EID_UpateFunctionTask);
    }
};

// The questionnaires

struct Action5048 final : Message<Action5048, 5048> {
    static constexpr Field Reply[] = { { "AnswerQuest", Bool }, { "AnswerQuest2", Bool } };
    void Apply(const ActionResult& reply) override
    {
        // Both flags are overwritten and no event follows, so a screen that is already open isn't
        // told.
        PlayerDaily::Instance().HasAnswerQuest = reply.Get<bool>("AnswerQuest");
        PlayerDaily::Instance().HasAnswerQuest2 = reply.Get<bool>("AnswerQuest2");
    }
};

struct Action5049 final : Message<Action5049, 5049> { };

struct Action5026 final : Message<Action5026, 5026> {
    static constexpr Field Reply[] = { { "state", Bool }, { "state2", Bool } };
    void Apply(const ActionResult& reply) override
    {
        PlayerDaily::Instance().HasGetQuestAward = reply.Get<bool>("state");
        PlayerDaily::Instance().HasGetQuest2Award = reply.Get<bool>("state2");
        // The pointer is tested before use. Without an instance only the closing is skipped: the
        // flags are already stored and the event still follows.
        if (const auto tips = PlayerNews::Instance()) {
            tips->CloseQuestion();
        }
        // Action2460 sends this event too, after it stores the collecting mode, so a listener
        // can't tell from the event alone which of the two has changed.
        SendEvent(EID_CollectionMoney);
    }
};

/// Which pop-ups the player wants to see.
struct Action5039 final : Message<Action5039, 5039> {
    static constexpr Field Switch[] = { { "typeId", Int32 }, { "show", Bool } };
    static constexpr Field Reply[] = { { "switches", PlainList, Switch } };
    void Apply(const ActionResult& reply) override
    {
        // Cleared even for an empty reply, so a type that the reply doesn't name has no entry
        // afterwards.
        PlayerPurchases::Instance().PopGiftDict.Clear();
        for (const ActionResult& each : reply.GetList("switches")) {
            PlayerPurchases::Instance().PopGiftDict.Set(each.Get<int>("typeId"), each.Get<bool>("show"));
        }
        SendEvent(EID_ResetSetting);
    }
};

}

void AddHandbookMessages(ActionFactory& factory)
{
    // Also lists Action5049, which has neither fields nor an Apply: it needs the entry here just
    // like the others.
    factory.Add<Action5070, Action5071, Action5076, Action5077, Action5048, Action5049, Action5026, Action5039>();
}
