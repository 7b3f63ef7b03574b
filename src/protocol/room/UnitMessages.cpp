/*
 * Turns the server's messages about the player's animals and boards into changes of the player
 * singletons, then raises events for whoever listens. Each struct declares the fields it sends or
 * receives and, where an answer has an effect here, an Apply; if that raises an event, it does so
 * last, after the new values are stored. Unit records pass through UnitRecords into PlayerUnits,
 * abilities into PlayerPower, and new records also make TakeUnitsOver renew the friend bonuses and
 * the teams. AddUnitMessages hands the set to the factory and is the one function here visible
 * from outside.
 */
#include "families/UnitMessages.h"
#include "core/events/Player.h"
#include "core/events/Room.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerUnits.h"
#include "features/guild/GVGManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "protocol/room/UnitRecords.h"
#include "ui/widgets/FloatWord.h"
#include "util/room/FormationRules.h"
#include "util/text/Language.h"

namespace {

// Layout of a list record that holds nothing but an id; Action6011 uses it for its flags.
constexpr Wire::Field kId[] = { { "id", Wire::Int32 } };

// What the server tells of the player's units

float SumOfFriendsBonuses()
{
    // Adds up the values of all units and attributes into one number, which serves only as a cheap
    // mark of change: bonuses of 10 and 5 give 15, and a further 3 gives 18. With no bonuses the
    // sum is 0.
    float sum = 0;
    for (const auto& [unit, bonuses] : PlayerPower::Instance().friendAttributeDic) {
        for (const auto& [attribute, value] : bonuses) {
            sum += value;
        }
    }
    return sum;
}

/// Who has grown, or become a hero, does so wherever he hangs, and may complete a group of friends. The server hears of
/// it at once: others meet the player's teams as it keeps them.
void TakeUnitsOver()
{
    PlayerUnits& player = PlayerUnits::Instance();
    // The old total has to be read before the refresh, which works on the same dictionary; read
    // afterwards, both sums would be equal and a newly completed group would go unnoticed.
    const float before = SumOfFriendsBonuses();
    PlayerPower::Instance().RefreshPlayerFriendAttributeDic();
    bool changed = SumOfFriendsBonuses() != before;
    for (const Ptr<FormationData>& plan : player.playerFormationsList) {
        // The |= calls BringUpToDate even when changed is already true. Written with ||, the first
        // changed plan would keep the later plans, and the teams of GVGManager below, from being
        // brought up to date.
        changed |= Util::BringUpToDate(*plan);
    }
    changed |= GVGManager::Instance().BringTeamsUpToDate();
    // The formations are sent only if the bonus total, a plan or a GVGManager team has changed, so
    // records that touch none of these cause no request.
    if (changed) {
        player.SendFormationToServer(true);
    }
}

struct Action2005 final : Message<Action2005, 2005> {
    static constexpr Field Reply[] = { { "Children_1", List, UnitRecords::kUnit } };
    void Apply(const ActionResult& reply) override
    {
        // Stored first because TakeUnitsOver gets no arguments: it works from the player's state,
        // not from this reply. An empty list ends here, with neither a refresh nor an event.
        UnitRecords::UpdateActors(reply.GetList());
        if (!reply.GetList().empty()) {
            TakeUnitsOver();
            SendEvent(EID_PlayerActorsOrBoardsUpdate);
        }
    }
};

struct Action2006 final : Message<Action2006, 2006> {
    static constexpr Field Reply[] = { { "Children_1", List, UnitRecords::kBoard } };
    void Apply(const ActionResult& reply) override
    {
        // Boards take the same path as animals in Action2005 and raise the same event, so a
        // listener cannot tell from the event id which of the two has changed.
        UnitRecords::UpdateBoards(reply.GetList());
        if (!reply.GetList().empty()) {
            TakeUnitsOver();
            SendEvent(EID_PlayerActorsOrBoardsUpdate);
        }
    }
};

/// The player has lost a whole type.
struct Action2458 final : Message<Action2458, 2458> {
    static constexpr Field Reply[] = { { "isActor", Int32 }, { "typeId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        const int type = reply.Get<int>("typeId");
        // Animals and boards are kept in separate dictionaries by type id, so the flag must pick
        // the right one: above 0 is an animal, 0 or less a board.
        if (reply.Get<int>("isActor") > 0) {
            PlayerUnits::Instance()._newActorDic.Remove(type);
        } else {
            PlayerUnits::Instance()._newBoardDic.Remove(type);
        }
        SendEvent(EID_ActorBoardTypeDelete);
    }
};

// Levels and stars

struct Action2131 final : Message<Action2131, 2131> {
    static constexpr Field Request[] = { { "is_actor", Int32 }, { "type_id", Int32 } };
    static constexpr Field Reply[] = { { "is_actor", Int32 }, { "type_id", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // A type id of 0 or less names no unit, and the answer then passes without an event.
        if (reply.Get<int>("type_id") > 0) {
            SendEvent(EID_ObjLevelUpFinished);
        }
    }
};

struct Action2157 final : Message<Action2157, 2157> {
    static constexpr Field Request[] = { { "is_actor", Int32 }, { "type_id", Int32 } };
    static constexpr Field Reply[]
        = { { "is_actor", Int32 }, { "type_id", Int32 }, { "old_level", Int32 }, { "new_level", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        if (reply.Get<int>("type_id") > 0) {
            // Raises the same event as Action2131, but with the old and new level attached, as one
            // request may climb several levels, say from 3 to 8. Listeners must cope with both
            // forms, since Action2131 sends no parameter.
            auto param = MakePtr<EventQuaickLevel>();
            param->oldLevel = reply.Get<int>("old_level");
            param->newLevel = reply.Get<int>("new_level");
            SendEvent(EID_ObjLevelUpFinished, param);
        }
    }
};

struct Action2186 final : Message<Action2186, 2186> {
    static constexpr Field Request[] = { { "typeID", Int32 }, { "isActor", Int32 } };
    // The answer has no declared fields: its arrival alone is the signal.
    void Apply(const ActionResult&) override { SendEvent(EID_UpStarFinished); }
};

struct Action2187 final : Message<Action2187, 2187> {
    static constexpr Field Reply[] = { { "awardLevel", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Stored before the event, so that a listener reading PlayerDaily finds the new award
        // level. The event is the one Action2186 raises, so it can also mean that only the award
        // has moved.
        PlayerDaily::Instance().GetStarAwardLevel = reply.Get<int>("awardLevel");
        SendEvent(EID_UpStarFinished);
    }
};

// Taking units apart and exchanging them; what changes comes by the messages above

struct Action2141 final : Message<Action2141, 2141> {
    static constexpr Field Request[]
        = { { "key_id", String }, { "is_actor", Int32 }, { "type_id", Int32 }, { "cost_type", Int32 } };
    static constexpr Field Reply[] = { { "keyID", String } };
    void Apply(const ActionResult&) override { SendEvent(EID_MyRoomResolve); }
};
struct Action2189 final : Message<Action2189, 2189> {
    static constexpr Field Request[] = { { "typeid", Int32 }, { "isActor", Int32 } };
};
struct Action2190 final : Message<Action2190, 2190> {
    static constexpr Field Request[] = { { "typeid", Int32 }, { "isActor", Int32 } };
};
struct Action2487 final : Message<Action2487, 2487> {
    static constexpr Field Request[] = { { "typeId", Int32 }, { "isActor", Int32 }, { "count", Int32 } };
};

// Extra abilities

struct Action6010 final : Message<Action6010, 6010> {
    static constexpr Field Level[] = { { "level", Int32 } };
    static constexpr Field Request[] = { { "isActor", Int32 }, { "typeId", Int32 }, { "pos", Int32 } };
    static constexpr Field Reply[] = { { "isActor", Int32 }, { "typeId", Int32 }, { "levels", List, Level } };
    void Apply(const ActionResult& reply) override
    {
        // Unpacks the one-field records into plain numbers, in the order received. The order
        // matters, as the comparison below goes position by position.
        std::vector<int> levels;
        for (const ActionResult& level : reply.GetList("levels")) {
            levels.push_back(level.Get<int>("level"));
        }
        PlayerPower& power = PlayerPower::Instance();
        const int type = reply.Get<int>("typeId"), isActor = reply.Get<int>("isActor");
        // Compares with what PlayerPower holds for this type, and has to do so before levels is
        // moved away. If {2, 1, 0} is held, a reply of {2, 1, 0} changes nothing, while {3, 1, 0}
        // is stored and announced. An empty list is ignored and does not wipe the held levels.
        const bool known = (isActor > 0 ? power.actorAbilityDic : power.boardAbilityDic).Get(type) == levels;
        if (!levels.empty() && !known) { // else it is told again
            UnitRecords::UpdateAbility(isActor, type, std::move(levels));
            // The totals are refreshed after the new levels are in and before the event, so that
            // listeners do not read old sums.
            power.RefreshAbilityTotalAttr();
            SendEvent(EID_AbilityLevelUpdate);
        }
    }
};

struct Action6011 final : Message<Action6011, 6011> {
    static constexpr Field Request[] = { { "isActor", Int32 }, { "typeId", Int32 } };
    static constexpr Field Reply[] = { { "isActor", Int32 }, { "flags", List, kId } };
    void Apply(const ActionResult& reply) override
    {
        // Merges the ids into those already held and raises no event, so code that shows the flags
        // has to read them itself.
        UnitRecords::AddAbilityFlags(reply.Get<int>("isActor"), reply.GetList("flags"));
    }
};

// Plans

/// Equipment has moved between the units of the formation; their records come by themselves.
struct Action2686 final : Message<Action2686, 2686> {
    static constexpr Field Request[] = { { "oldActorStr", String }, { "oldBoardStr", String },
        { "newActorStr", String }, { "newBoardStr", String } };

    void Apply(const ActionResult&) override { SendEvent(EID_ChangeFormationNew); }
};

// Others

struct Action2039 final : Message<Action2039, 2039> {
    static constexpr Field Request[] = { { "isOK", Int32 } };
    static constexpr Field Reply[] = { { "success", Int32 }, { "today_get_free_animal_counts", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The count is taken over whether or not the request succeeded; success decides only about
        // the floating text, and the event follows in both cases.
        PlayerShops::Instance().TodayGetFreeAnimalTimes = reply.Get<int>("today_get_free_animal_counts");
        if (reply.Get<int>("success") == 1) {
            FloatWord::text(Util::GetLanguageStr(20011));
        }
        SendEvent(EID_RefreshAllData);
    }
};

struct Action2488 final : Message<Action2488, 2488> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reply[] = { { "level", Int32 }, { "taken", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerEvents::Instance().PowerTeamLevel = reply.Get<int>("level");
        // The wire carries a number, the player's state a bool: 0 becomes false, 1 or more true.
        PlayerEvents::Instance().PowerTeamGet = reply.Get<int>("taken") > 0;
        SendEvent(EID_PowerTeamUpdate);
    }
};

}

void AddUnitMessages(ActionFactory& factory)
{
    // The structs live in an unnamed namespace, so no other file can name them; a new message has
    // to be added to this list.
    factory.Add<Action2005, Action2006, Action2458, Action2131, Action2157, Action2186, Action2187, Action2141,
        Action2189, Action2190, Action2487, Action6010, Action6011, Action2039, Action2488, Action2686>();
}
