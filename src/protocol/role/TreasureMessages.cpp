/*
 * Turns server replies about treasures, the treasure hunt and elves into stored player state,
 * events and, for a new elf, an opened screen. A struct holds the field lists of one numbered
 * action and, where something has to happen, a handler: Apply in the Message structs, Response in
 * the hunt's Service. Handlers that store something write the shared TreasureData or PlayerEvents
 * before they send their event, so a listener that reads the state back finds the new values.
 */
#include "families/TreasureMessages.h"
#include "core/events/Role.h"
#include "core/player/PlayerEvents.h"
#include "core/player/TreasureData.h"
#include "features/collections/BadgeManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "protocol/Service.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"

namespace {

/// Something was done to a treasure; its new state comes with the message below.
struct Action2774 final : Message<Action2774, 2774> {
    enum Type { Level = 1, StarProgress = 2, Star = 3, Active = 4 };
    static constexpr Field Request[] = { { "type", Int32 }, { "weaponID", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "type", Int32 }, { "weaponID", Int32 }, { "extraParam", String } };

    void Apply(const ActionResult& reply) override
    {
        const int type = reply.Get<int>("type");
        // The Level, Star and Active events carry no data, just the news. A type outside the four
        // leaves the switch without an event.
        switch (type) {
        case Level:
            SendEvent(EID_TreasureLevelChanged);
            break;
        case StarProgress:
            SendStarProgress(reply.Get<std::string>("extraParam"));
            break;
        case Star:
            SendEvent(EID_TreasureStarChanged);
            break;
        case Active:
            SendEvent(EID_TreasureActive);
            break;
        }
        // Unlisted positive types count too: 7 sends no event above but still updates the badges,
        // while 0 or a negative type does neither.
        if (type > 0) {
            BadgeManager::TreasureUpdated();
        }
    }

private:
    /// "rate;progress added"
    static void SendStarProgress(const std::string& text)
    {
        // "15;200" gives the rate "15" and addPro 200; a lone "15" gives addPro 0, as the second
        // part is optional.
        const auto parts = Text::Split(text, ";");
        auto param = MakePtr<EventTreasureStarProChangeParam>();
        param->rate = parts[0];
        param->addPro = parts.size() > 1 ? NumberOr(parts[1]) : 0;
        SendEvent(EID_TreasureStarProChanged, param);
    }
};

struct Action2775 final : Message<Action2775, 2775> {
    static constexpr Field Request[] = { { "type", Int32 }, { "skillID", Int32 } };
    static constexpr Field Reply[] = { { "skillStr", String } };
    void Apply(const ActionResult& reply) override
    {
        if (TreasureData::Instance().UpdateSkill(reply.Get<std::string>("skillStr"))) { // else it is told again
            SendEvent(EID_TreasureSkillChanged);
        }
    }
};

struct Action2776 final : Message<Action2776, 2776> {
    static constexpr Field Record[]
        = { { "weaponID", Int32 }, { "level", Int32 }, { "star", Int32 }, { "progress", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Record } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kFullProgress = 10000;
        for (const ActionResult& record : reply.GetList()) {
            // Each record gets a fresh object instead of changing the old one, so a Ptr taken from
            // TreasureDic earlier keeps its old values. Treasures absent from the list aren't
            // removed here.
            auto treasure = MakePtr<Treasure>();
            treasure->typeID = record.Get<int>("weaponID");
            treasure->level = record.Get<int>("level");
            treasure->star = record.Get<int>("star");
            // Progress is capped on storing: 12000 is kept as 10000, 9500 stays 9500.
            treasure->starProgress = std::min(record.Get<int>("progress"), kFullProgress);
            treasure->count = record.Get<int>("count");
            TreasureData::Instance().TreasureDic.Set(treasure->typeID, treasure);
        }
        // Sent once after the loop, so listeners meet the finished dictionary; an empty list sends
        // it as well.
        SendEvent(EID_TreasureChanged);
    }
};

// The treasure hunt

/// Every function is answered with the hunt's whole state.
struct Action3407 final : Service<Action3407, 3407> {
    enum Functions { Info, Free, Take, BuyTickets };
    static constexpr Field State[]
        = { { "Tickets", Int32 }, { "LastTakeFreeTime", Ticks }, { "DailyBuyTicketCount", Int32 },
              { "LastBuyTicketTime", Ticks }, { "FloorCount", Int32 }, { "awards", String } };
    static constexpr Answer Replies[] = { { Info, State } };

    Ptr<ActionResult> Response() override
    {
        // With another function the result goes back to the caller without touching PlayerEvents.
        if (function == Info) {
            const ActionResult& reply = *actionResult;
            // The struct is replaced as a whole, so a member not named here falls back to its
            // default. The prizes live in a string of their own, which this doesn't touch.
            PlayerEvents::Instance().WeaponXunBao = { .Tickets = reply.Get<int>("Tickets"),
                .LastTakeFreeTime = reply.Get<DateTime>("LastTakeFreeTime"),
                .DailyBuyTicketCount = reply.Get<int>("DailyBuyTicketCount"),
                .LastBuyTicketTime = reply.Get<DateTime>("LastBuyTicketTime"),
                .FloorCount = reply.Get<int>("FloorCount") };
            // A state without prizes, such as that of a new ticket, leaves those that haven't been shown yet.
            if (auto awards = reply.Get<std::string>("awards"); !awards.empty()) {
                // New prizes replace the stored text; they aren't appended to it.
                PlayerEvents::Instance().WeaponXunbaoAwardStr = std::move(awards);
            }
            SendEvent(EID_WeaponXunBaoInfo);
        }
        return actionResult;
    }
};

/// The chest of points.
struct Action2647 final : Message<Action2647, 2647> { };

// Elves

struct Action2120 final : Message<Action2120, 2120> {
    static constexpr Field Request[] = { { "elp_str", String } };
};
struct Action2121 final : Message<Action2121, 2121> {
    static constexpr Field Elf[]
        = { { "selfincrease_id", Int32 }, { "spirit_id", Int32 }, { "unused", String }, { "exp", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Elf } };
};
struct Action2122 final : Message<Action2122, 2122> {
    static constexpr Field Request[] = { { "typeID", Int32 } };
    static constexpr Field Reply[] = { { "spirit_selfincrease_id", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The reply brings the elf's own id, not the typeID sent with the request, and the screen
        // gets that id alone.
        const auto elf = MakePtr<OpenElfGetPanelParamter>();
        elf->selfincreaseID = reply.Get<int>("spirit_selfincrease_id");
        OpenScreen(UIID_ElfGet, elf);
    }
};
struct Action2123 final : Message<Action2123, 2123> {
    static constexpr Field Elf[] = { { "selfincrease_id", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Elf } };
    // The event carries none of the ids listed in the reply.
    void Apply(const ActionResult&) override { SendEvent(EID_SpiritDeleted); }
};
struct Action2124 final : Message<Action2124, 2124> {
    static constexpr Field Request[] = { { "main_elf_selfincrease_id", Int32 }, { "use_spirit_str", String } };
    static constexpr Field Reply[] = { { "is_success", Int32 } };
};
struct Action2125 final : Message<Action2125, 2125> {
    static constexpr Field Request[]
        = { { "spirit_id_1", Int32 }, { "spirit_id_2", Int32 }, { "change_index", Int32 } };
};
struct Action2126 final : Message<Action2126, 2126> {
    static constexpr Field Request[] = { { "elf_selfincrease_id", Int32 } };
};
struct Action2127 final : Message<Action2127, 2127> {
    static constexpr Field Reply[]
        = { { "stone1", Int32 }, { "stone2", Int32 }, { "stone3", Int32 }, { "stone4", Int32 } };
    void Apply(const ActionResult&) override { SendEvent(EID_StoneChanged); }
};

}

// The structs sit in an unnamed namespace, so other source files can't name them. A new one has to
// join this list to reach the factory.
void AddTreasureMessages(ActionFactory& factory)
{
    factory.Add<Action2774, Action2775, Action2776, Action3407, Action2647, Action2120, Action2121, Action2122,
        Action2123, Action2124, Action2125, Action2126, Action2127>();
}
