/*
 * Defines the messages of a prize-draw event: its pool, its tasks and its packs. Each struct ties
 * an action number to the fields of its request, its reply or both, and a struct without an Apply
 * only declares fields. Where there is an Apply, it mostly copies the reply into PlayerEvents and
 * then sends an event, so listeners read state that is already stored. Draw results go to
 * WishManager instead. Buying a pack takes two steps: the reply names a product, and that
 * product's cost in TableRecharge decides between a free claim and a purchase.
 */
#include "families/WishMessages.h"

#include "core/events/Events.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerProfile.h"
#include "features/events/WishManager.h"
#include "net/requests/FestivalRequests.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/RechargeTables.h"
#include "ui/kit/Boxes.h"
#include "util/text/ServerText.h"
#include "util/text/TableText.h"

// Most requests have an empty reply: what they change comes as a push.

namespace {

// Makes a lookup in which being present means taken: "3,5,3" gives {3: 1, 5: 1}, so a repeated id
// does no harm and an id that isn't listed has no entry.
Dict<int, int> TakenOf(std::string_view ids)
{
    Dict<int, int> taken;
    for (const int id : ServerText::Numbers(ids)) {
        taken[id] = 1;
    }
    return taken;
}

// The pool

struct Action4007 final : Message<Action4007, 4007> {
    static constexpr Field Request[] = { { "count", Int32 }, { "itemList", String } };
};

struct Action4032 final : Message<Action4032, 4032> {
    static constexpr Field Request[] = { { "itemList", String } };
};

struct Action4008 final : Message<Action4008, 4008> {
    static constexpr Field Request[] = { { "slot", Int32 } };
};

struct Action4009 final : Message<Action4009, 4009> {
    static constexpr Field Reply[]
        = { { "count", Int32 }, { "taken", String }, { "targets", String }, { "bigAwards", String } };
    void Apply(const ActionResult& reply) override
    {
        // All four values are stored before the one event goes out, so a listener finds the new
        // count and the new lists together.
        PlayerEvents::Instance().WishCount = reply.Get<int>("count");
        PlayerEvents::Instance().WishProcessAwardDic = TakenOf(reply.Get<std::string>("taken"));
        PlayerEvents::Instance().WishTargetList = ServerText::Numbers(reply.Get<std::string>("targets"), ',', true);
        PlayerEvents::Instance().WishBigAwardList = ServerText::Entries(reply.Get<std::string>("bigAwards"), 2);
        SendEvent(EID_UpdateWishExtraAward);
    }
};

struct Action4011 final : Message<Action4011, 4011> {
    static constexpr Field Reply[] = { { "value", Int32 } };
};

/// What a draw has brought. Head frames and boxes announce themselves.
struct Action4033 final : Message<Action4033, 4033> {
    static constexpr Field Reply[] = { { "slots", String }, { "awards", String } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kHeadFrame = 11, kBox = 54; // types of items
        IntLists awards = ServerText::Entries(reply.Get<std::string>("awards"), 2);
        // An award stays only if it has exactly two numbers and its item is in the table with
        // neither of these types. Of three awards with items of types 11, 3 and 54, only the one
        // of type 3 is left.
        std::erase_if(awards, [](const Ints& award) {
            const auto item = TableItem::Instance().GetData(static_cast<uint32_t>(award[0]));
            return award.size() != 2 || !item || item->itemtype == kHeadFrame || item->itemtype == kBox;
        });
        // The slots are passed on unfiltered, so the two lists may differ in length: three slots
        // can come with a single award.
        WishManager::Instance().UpdateResult(ServerText::Numbers(reply.Get<std::string>("slots")), std::move(awards));
    }
};

/// The great prizes among it.
struct Action4016 final : Message<Action4016, 4016> {
    static constexpr Field Reply[] = { { "awards", String } };
    void Apply(const ActionResult& reply) override
    {
        for (const Ints& award : ServerText::Entries(reply.Get<std::string>("awards"), 2)) {
            // Each prize gets its own event object, so a listener that keeps one doesn't see it
            // change with the next prize.
            const auto line = MakePtr<Event_GetWishReward>();
            line->Name = PlayerProfile::Instance().Name;
            line->ItemName = WishManager::PrizeText({ award[0], award[1] });
            // An empty text leaves nothing to announce; that prize is skipped and the loop goes
            // on, so three prizes of which one has no text send two events.
            if (!line->ItemName.empty()) {
                SendEvent(EID_UpdateWish, line);
            }
        }
    }
};

// The tasks

struct Action4013 final : Message<Action4013, 4013> {
    static constexpr Field Request[] = { { "slot", Int32 } };
};

struct Action4015 final : Message<Action4015, 4015> {
    static constexpr Field Request[] = { { "slot", Int32 } }; // a task's id
};

struct Action4014 final : Message<Action4014, 4014> {
    static constexpr Field Reply[]
        = { { "liveness", Int32 }, { "stepsTaken", String }, { "progress", String }, { "tasksTaken", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerEvents::Instance().WishTaskLiveCount = reply.Get<int>("liveness");
        PlayerEvents::Instance().WishTaskProcessAwardDic = TakenOf(reply.Get<std::string>("stepsTaken"));
        // Progress keeps the number for each task, while the two lists of what was taken need only
        // presence and go through TakenOf.
        PlayerEvents::Instance().WishTaskStepDic = Util::GetDic_IntType(reply.Get<std::string>("progress"));
        PlayerEvents::Instance().WishTaskAwardDic = TakenOf(reply.Get<std::string>("tasksTaken"));
        SendEvent(EID_UpdateWishTask);
    }
};

// The packs

/// Names the product that pays for a pack.
struct Action4010 final : Message<Action4010, 4010> {
    static constexpr Field Request[] = { { "id", Int32 }, { "itemList", String } };
    static constexpr Field Reply[] = { { "product", Int32 }, { "itemList", String } };
    void Apply(const ActionResult& reply) override
    {
        const int id = reply.Get<int>("product");
        // Product 0 is the server's refusal and gets words for the player. A product that is not
        // in the table ends the method silently.
        if (id == 0) {
            Kit::Say(Kit::Words("无法购买"));
            return;
        }
        const auto product = TableRecharge::Instance().GetData(static_cast<uint32_t>(id));
        // A product that costs nothing must not enter the payment flow, so it is claimed by a
        // request of its own.
        if (product && product->cost <= 0) {
            NetManager::RequestFreeWishAward(id);
        } else if (product) {
            PurchaseManager::Instance().Purchase(id);
            // Reported as soon as Purchase returns and without looking at its outcome, so this
            // counts purchases begun, not payments made.
            QoDataAnalyticsManager::Instance().OnTAEvent(
                "godarmy_gift_buy", { { "gift_id", id }, { "recharge_amount", product->cost } });
        }
    }
};

struct Action2905 final : Message<Action2905, 2905> {
    static constexpr Field Request[] = { { "purchaseid", Int32 } };
};

struct Action4012 final : Message<Action4012, 4012> {
    static constexpr Field Reply[] = { { "bought", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerEvents::Instance().SuperGiftDic = Util::GetDic_IntType(reply.Get<std::string>("bought"));
        SendEvent(EID_WishSuperGift);
    }
};

struct Action4034 final : Message<Action4034, 4034> {
    static constexpr Field Request[] = { { "GiftId", Int32 }, { "slot", Int32 }, { "index", Int32 } };
    static constexpr Field Reply[] = { { "GiftId", Int32 }, { "slot", Int32 }, { "index", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The reply repeats the three numbers of the request, so a choice is stored only once the
        // server has answered. Gift 7, slot 2, index 1 sets [7][2] to 1 and leaves the other slots
        // alone.
        PlayerEvents::Instance().WishGiftSelectDict[reply.Get<int>("GiftId")][reply.Get<int>("slot")]
            = reply.Get<int>("index");
        SendEvent(EID_WishSuperGift);
    }
};

struct Action4035 final : Message<Action4035, 4035> {
    // "Slot" and "Index" are capitalised here but not in action 4034; the names in Get must follow
    // the table of their own message.
    static constexpr Field SelectGiftRecord[] = { { "GiftId", Int32 }, { "Slot", Int32 }, { "Index", Int32 } };
    static constexpr Field Reply[] = { { "list", PlainList, SelectGiftRecord } };
    void Apply(const ActionResult& reply) override
    {
        // This reply holds the full list of choices, so the old ones go first; otherwise a choice
        // missing from it would linger.
        PlayerEvents::Instance().WishGiftSelectDict.Clear();
        for (const auto& choice : reply.Get<ActionResult::List>("list")) {
            PlayerEvents::Instance().WishGiftSelectDict[choice.Get<int>("GiftId")][choice.Get<int>("Slot")]
                = choice.Get<int>("Index");
        }
        SendEvent(EID_WishSuperGift);
    }
};

}

void AddWishMessages(ActionFactory& all)
{
    // The structs live in an unnamed namespace, so no other source file can register them; a new
    // one has to be added here.
    all.Add<Action4007, Action4032, Action4008, Action4009, Action4011, Action4033, Action4016>();
    all.Add<Action4013, Action4015, Action4014>();
    all.Add<Action4010, Action2905, Action4012, Action4034, Action4035>();
}
