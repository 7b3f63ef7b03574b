/*
 * Lays out the fields of the numbered messages about idle collecting and the home's containers,
 * and copies what their replies say into the shared player singletons. The state is written first
 * and an event without data follows, so a listener has to read the new values from PlayerHome or
 * PlayerDaily. Action2074 is the exception among the replies: it stores its number and sends
 * nothing. The requests near the end define only what goes out, and AddIdleMessages hands the
 * whole set to the factory.
 */
#include "families/IdleMessages.h"
#include "core/events/Home.h"
#include "core/events/Player.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerShops.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"

namespace {

/// Since when, and where, the team has been collecting. An empty list keeps what is known.
struct Action2425 final : Message<Action2425, 2425> {
    static constexpr Field Stay[]
        = { { "actorId", Int32 }, { "stageID", Int32 }, { "startTime", Int64 }, { "endTime", Int64 } };
    static constexpr Field Reply[] = { { "Children_1", List, Stay } };
    void Apply(const ActionResult& reply) override
    {
        if (!reply.GetList().empty()) {
            // Without the clear, the entries below would pile up on the old ones: with 3 stays
            // known, a reply of 2 must leave 2, not 5.
            PlayerHome::Instance().hangUpEquipList.clear();
        }
        for (const ActionResult& stay : reply.GetList()) {
            // The four values go in by position. Both times are int64_t, so swapping them would
            // still compile and turn the stay around.
            PlayerHome::Instance().hangUpEquipList.push_back(MakePtr<HangUpInfo>(HangUpInfo { stay.Get<int>("actorId"),
                stay.Get<int>("stageID"), stay.Get<int64_t>("startTime"), stay.Get<int64_t>("endTime") }));
        }
        // Sent for an empty reply too, so listeners can't take it as a sign that the list has
        // changed.
        SendEvent(EID_HangUpPetsEquip);
    }
};

struct Action2452 final : Message<Action2452, 2452> {
    static constexpr Field Reply[] = { { "level", Int32 }, { "saveMoney", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The record is replaced as a whole, not edited, so a pointer copied earlier goes on
        // showing the old level and saveMoney.
        PlayerHome::Instance().waterContainer
            = MakePtr<WaterContainerInfo>(WaterContainerInfo { reply.Get<int>("level"), reply.Get<int>("saveMoney") });
        SendEvent(EID_WaterContainerUpdate);
    }
};

struct Action2455 final : Message<Action2455, 2455> {
    static constexpr Field Reply[] = { { "level", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerHome::Instance().foodContainer
            = MakePtr<FoodContainerInfo>(FoodContainerInfo { reply.Get<int>("level") });
        SendEvent(EID_FoodContainerUpdate);
    }
};

struct Action2074 final : Message<Action2074, 2074> {
    static constexpr Field Reply[] = { { "today_get", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Overwrites instead of adding, so today_get has to be the day's whole sum: after 30 and
        // then 50 the field holds 50, not 80.
        PlayerShops::Instance().TodayGoldBoardSumGet = reply.Get<int>("today_get");
    }
};

/// Takes what the team has found.
struct Action2419 final : Message<Action2419, 2419> {
    static constexpr Field Request[] = { { "typeId", Int32 }, { "actorID", Int32 } };
    static constexpr Field Reply[] = { { "quickBattles", Int32 } }; // today
    void Apply(const ActionResult& reply) override
    {
        // When Told() is false the known count stays as it is, but the event below still goes out.
        if (Told()) {
            PlayerDaily::Instance().TodayPVEQuickBattleCounts = reply.Get<int>("quickBattles");
        }
        SendEvent(EID_SweepingTickets);
    }
};

// Requests whose replies say nothing
struct Action2426 final : Message<Action2426, 2426> {
    static constexpr Field Request[] = { { "stageId", Int32 } };
};
struct Action2068 final : Message<Action2068, 2068> {
    static constexpr Field Request[] = { { "eggNumber", Int32 } };
};
struct Action2079 final : Message<Action2079, 2079> {
    static constexpr Field Request[] = { { "cost", Int32 } };
};
struct Action2089 final : Message<Action2089, 2089> {
    static constexpr Field Request[] = { { "counts", Int32 }, { "type", Int32 } };
};
struct Action2106 final : Message<Action2106, 2106> {
    static constexpr Field Request[] = { { "id", Int32 } };
};

}

void AddIdleMessages(ActionFactory& factory)
{
    // The structs can't be named outside this file because of the unnamed namespace, so a new
    // message has to be added to this list to reach the factory.
    factory.Add<Action2425, Action2452, Action2455, Action2074, Action2419, Action2426, Action2068, Action2079,
        Action2089, Action2106>();
}
