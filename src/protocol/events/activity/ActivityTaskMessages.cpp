/*
 * Tracks the tasks and exchanges of the activities. Task replies go through StoreActivityTask,
 * which updates or adds single records, so the list grows and is never emptied here. Exchanges
 * have one reply that replaces the list and another that changes a single entry in it. The
 * remaining messages only describe requests.
 */
#include "families/ActivityTaskMessages.h"
#include "core/events/Events.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "tables/events/LimitedEventTables.h"

namespace {

// Stores one task, matched by Id and TypeId together: Id 4 of type 2 and Id 4 of type 3 are two
// tasks. A known task is overwritten in place; an unknown one is added only if isNews is set and
// is otherwise dropped.
void StoreActivityTask(const ActionResult& record, bool isNews)
{
    const PlayerEvents::TaskData task { record.Get<int>("Id"), record.Get<int>("TypeId"), record.Get<int>("Step"),
        record.Get<int>("State"), record.Get<int>("Count") };
    auto& tasks = PlayerEvents::Instance().eventActivityData->TaskList;
    const auto known = std::ranges::find_if(
        tasks, [&](const auto& each) { return each->Id == task.Id && each->TypeId == task.TypeId; });
    if (known != tasks.end()) {
        **known = task;
    } else if (isNews) {
        tasks.push_back(MakePtr<PlayerEvents::TaskData>(task));
    }
}

struct Action5027 final : Message<Action5027, 5027> {
    static constexpr Field Task[]
        = { { "Id", Int32 }, { "TypeId", Int32 }, { "Step", Int32 }, { "State", Int32 }, { "Count", Int32 } };
    static constexpr Field Reply[] = { { "Tasks", PlainList, Task } };
    void Apply(const ActionResult& reply) override
    {
        for (const ActionResult& task : reply.GetList("Tasks")) {
            // Passing true lets this reply bring in tasks not held yet.
            StoreActivityTask(task, true);
        }
        SendEvent(EID_UpdateTasks);
        SendEvent(EID_refreshEventActivity);
    }
};

struct Action5032 final : Message<Action5032, 5032> {
    static constexpr Field Request[] = { { "Id", Int32 }, { "type", Int32 }, { "param", Int32 } };
    // Without an update the reply ends after its first field.
    static constexpr Field Reply[] = { { "isUpdate", Int32 }, { "Id", Int32 }, { "TypeId", Int32 }, { "Step", Int32 },
        { "State", Int32 }, { "Count", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Check this before reading on, since the other fields come only with an update. The task
        // sits directly in the reply, not in a list, so the reply itself is passed as the record.
        if (reply.Get<int>("isUpdate") > 0) {
            // False means that only a task already held is changed; the events go out even if none
            // matched.
            StoreActivityTask(reply, false);
            SendEvent(EID_UpdateTasks);
            SendEvent(EID_refreshEventActivity);
        }
    }
};

/// Progress made on the client.
struct Action5033 final : Message<Action5033, 5033> {
    static constexpr Field Request[]
        = { { "MissionType", Int32 }, { "step", Int32 }, { "param", Int32 }, { "reset", Int32 } };
};

/// A task that is done by paying diamonds.
struct Action5037 final : Message<Action5037, 5037> {
    static constexpr Field Request[] = { { "typeId", Int32 }, { "count", Int32 } };
};

/// Buys an offer or makes an exchange; the new counts are pushed.
struct Action5028 final : Message<Action5028, 5028> {
    static constexpr Field Request[] = { { "Id", Int32 }, { "costType", Int32 }, { "count", Int32 } };
};

struct Action5051 final : Message<Action5051, 5051> {
    static constexpr Field Entry[]
        = { { "Id", Int32 }, { "TypeId", Int32 }, { "limitCount", Int32 }, { "IsRed", Int32 } };
    static constexpr Field Reply[] = { { "list", PlainList, Entry } };
    void Apply(const ActionResult& reply) override
    {
        // The assignment empties the stored list and yields a reference to it, so the loop fills
        // the list itself and not a copy.
        auto& records = PlayerEvents::Instance().ExchangeBoxList = {};
        for (const ActionResult& entry : reply.GetList("list")) {
            *records.emplace_back(MakePtr<PlayerEvents::LimitDataWithRed>()) = { entry.Get<int>("Id"),
                entry.Get<int>("TypeId"), entry.Get<int>("limitCount"), entry.Get<int>("IsRed") };
        }
        SendEvent(EID_UpdateExchange);
    }
};

struct Action5052 final : Message<Action5052, 5052> {
    static constexpr Field Request[] = { { "id", Int32 }, { "typeId", Int32 } };
    static constexpr Field Reply[] = { { "id", Int32 }, { "state", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        const int id = reply.Get<int>("id"), state = reply.Get<int>("state");
        auto& records = PlayerEvents::Instance().ExchangeBoxList;
        // Exchanges are matched by id alone, as the reply names no type.
        const auto known = std::ranges::find_if(records, [=](const auto& each) { return each->Id == id; });
        // A held entry changes only its IsRed. For an unknown id the type comes from the table and
        // limitCount starts at 0; an id without a table row adds nothing, though the event is
        // still sent.
        if (known != records.end()) {
            (*known)->IsRed = state;
        } else if (const auto row = TableEvent19Exchange::Instance().GetData(id)) {
            *records.emplace_back(MakePtr<PlayerEvents::LimitDataWithRed>()) = { id, row->TypeId, 0, state };
        }
        SendEvent(EID_UpdateExchange);
    }
};

}

void AddActivityTaskMessages(ActionFactory& all)
{
    all.Add<Action5027, Action5028, Action5032, Action5033, Action5037, Action5051, Action5052>();
}
