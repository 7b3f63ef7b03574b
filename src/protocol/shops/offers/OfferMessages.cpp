/*
 * Receives VIP levels, gift bags and short-lived offers and files them in PlayerVip, EventData,
 * PlayerShops or the queue of PopGiftManager. The plain messages work through their field tables
 * and Apply, and some of them declare a request alone. Action2540 is a Service instead: it numbers
 * its functions, ties a reply layout to a function and handles the result in Response. Action2150
 * compares the new state with the old and stays silent when nothing has changed.
 */
#include "families/OfferMessages.h"
#include "core/events/Events.h"
#include "core/events/Shops.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "features/events/EventData.h"
#include "features/shops/PopGiftManager.h"
#include "net/NetWriter.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/Service.h"
#include "util/Time.h"
#include "util/text/ServerText.h"

namespace {

// VIP

struct Action2140 final : Message<Action2140, 2140> {
    static constexpr Field Request[] = { { "index", Int32 } };
    static constexpr Field Reply[] = { { "viplevel", Int32 }, { "vipexp", Int32 }, { "VIPExclusiveGift", String } };
    void Apply(const ActionResult& reply) override
    {
        // Action2701 and Action2702 write these same PlayerVip members and announce it with an
        // event; this Apply stores them without sending one.
        PlayerVip::Instance().VIPLevelNew = reply.Get<int>("viplevel");
        PlayerVip::Instance().VIPExpNew = reply.Get<int>("vipexp");
        PlayerVip::Instance().VIPExclusiveGift = reply.Get<std::string>("VIPExclusiveGift");
    }
};

struct Action2701 final : Message<Action2701, 2701> {
    static constexpr Field Reply[] = { { "vipexp", Int32 }, { "viplevel", Int32 } };
    // Writes the fields by hand because their number varies with the purchase, which a fixed
    // Request table cannot express. The loop adds no count of its own, so the caller must supply
    // it as the first row. Every value has to be an int32_t, since std::get throws on any other
    // type.
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        for (const ActionParam::Row& row : actionParam.ToArray()) { // the count, then the pairs
            writer.writeInt32(row.name.Text(), std::get<int32_t>(row.value));
        }
    }
    void Apply(const ActionResult& reply) override
    {
        PlayerVip::Instance().VIPExpNew = reply.Get<int>("vipexp");
        PlayerVip::Instance().VIPLevelNew = reply.Get<int>("viplevel");
        SendEvent(EID_PurchaseVIPInfoChanged);
    }
};

struct Action2702 final : Message<Action2702, 2702> {
    static constexpr Field Reply[] = { { "VIPExclusiveGift", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerVip::Instance().VIPExclusiveGift = reply.Get<std::string>("VIPExclusiveGift");
        SendEvent(EID_BuyVIPExclusiveGift);
    }
};

struct Action5017 final : Message<Action5017, 5017> {
    static constexpr Field Request[] = { { "vipId", Int32 } };
};

// Gift bags

struct Action2490 final : Message<Action2490, 2490> {
    static constexpr Field Bag[] = { { "id", Int32 }, { "bought", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Bag } };
    void Apply(const ActionResult& reply) override
    {
        std::vector<SaleGiftBagInfo>& bags = EventData::Instance().saleList;
        // bags refers to the shared saleList itself, so clearing it drops the bags of the previous
        // reply before the new ones go in.
        bags.clear();
        for (const ActionResult& bag : reply.GetList()) {
            bags.push_back({ bag.Get<int>("id"), bag.Get<int>("bought") });
        }
        SendEvent(EID_RefreshEvent);
    }
};

struct Action2491 final : Message<Action2491, 2491> { };

struct Action2492 final : Message<Action2492, 2492> {
    static constexpr Field Request[] = { { "giftId", Int32 } };
};

// Offers for a short time

struct Action2540 final : Service<Action2540, 2540> {
    // These are the function numbers of the service. Only Sync has a reply layout in Replies.
    enum Functions { Sync = 0, Poped = 1 };
    static constexpr Field Gift[] = { { "KeyID", Int32 }, { "TableID", Int32 }, { "UnlockTime", Ticks },
        { "TakeTime", Ticks }, { "Poped", Bool }, { "Multiple", Bool } };
    static constexpr Field Gifts[] = { { "gifts", PlainList, Gift } };
    static constexpr Answer Replies[] = { { Sync, Gifts } };
    Ptr<ActionResult> Response() override
    {
        std::vector<PopGiftInfo> records;
        for (const ActionResult& gift : actionResult->GetList("gifts")) {
            // The braces fill PopGiftInfo by position. The two times, and likewise the two flags,
            // share a type, so swapping them would still compile.
            records.push_back({ gift.Get<int>("KeyID"), gift.Get<int>("TableID"), gift.Get<DateTime>("UnlockTime"),
                gift.Get<DateTime>("TakeTime"), gift.Get<bool>("Poped"), gift.Get<bool>("Multiple") });
        }
        // The gifts go over in a single call, with an empty vector if the reply lists none.
        PopGiftManager::Instance().Enqueue(records);
        return nullptr;
    }
};

struct Action2150 final : Message<Action2150, 2150> {
    static constexpr Field Request[] = { { "select_id", Int32 }, { "select_index", Int32 } };
    static constexpr Field Reply[] = { { "group_gift_str", String }, { "select_id", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerShops& player = PlayerShops::Instance();
        // Moves the old offers out and leaves the shared list empty in one step: the list can be
        // rebuilt from the reply while the old one stays at hand for the comparison below.
        const auto before = std::exchange(player.groupGiftList, {});
        for (const auto& offer : ServerText::LongEntries(reply.Get<std::string>("group_gift_str"), 2)) {
            // Only entries with a negative GetDeltaTime are taken; zero and above are left out.
            // The id is narrowed to int, while the time keeps its 64 bits.
            if (Util::GetDeltaTime(offer[1]) < 0) {
                player.UpdateGroupGifrList(static_cast<int>(offer[0]), offer[1]);
            }
        }
        const int toChoose = reply.Get<int>("select_id");
        // exchange stores the new choice and returns the old one. Going from 3 to 5 gives true;
        // being told 5 again gives false.
        const bool chosen = std::exchange(player.GroupGiftToSelectID, toChoose) != toChoose;
        // The lists hold pointers, and the rebuilt offers need not be the same objects, so id and
        // time limit are compared by value. The order counts too: the same offers in another
        // sequence are treated as a change.
        const auto told = [](const Ptr<GroupGiftData>& offer) { return std::pair(offer->id, offer->timeLimitDate); };
        if (chosen || !std::ranges::equal(before, player.groupGiftList, {}, told, told)) { // else it is told again
            SendEvent(EID_RefreshGroupGift);
        }
    }
};

}

void AddOfferMessages(ActionFactory& factory)
{
    factory.Add<Action2140, Action2701, Action2702, Action5017, Action2490, Action2491, Action2492, Action2540,
        Action2150>();
}
