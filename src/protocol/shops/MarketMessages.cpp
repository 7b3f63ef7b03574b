/*
 * Handles the answers of two markets: the one where players trade items, kept by BourseManager,
 * and the bone market, kept by BonemarketManager. Replies are copied into the manager concerned,
 * and most then raise an event that tells listeners to read it again. The item market uses a
 * single event for listing, selling and buying. Bone stocks are announced through TellOfBonesOf,
 * which adds whose stock is meant.
 */
#include "families/MarketMessages.h"
#include "core/EventManager.h"
#include "core/events/Shops.h"
#include "core/player/PlayerProfile.h"
#include "features/UnLockType.h"
#include "features/shops/BonemarketManager.h"
#include "features/shops/BourseManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "tables/room/ItemTables.h"
#include "ui/widgets/FloatWord.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

// The market where players sell things for pets

struct Action2409 final : Message<Action2409, 2409> {
    static constexpr Field Offer[] = { { "kindId", Int32 }, { "uid", Int64 }, { "userId", Int32 }, { "itemId", Int32 },
        { "itemCount", Int32 }, { "onePrice", Int32 }, { "putTime", Int64 } };
    static constexpr Field Reply[] = { { "Children_1", List, Offer } };
    void Apply(const ActionResult& reply) override
    {
        // The offers are gathered first and handed over in one call, so BourseManager gets the
        // whole reply at once rather than offer by offer. An empty reply is passed on as well and
        // still raises the event.
        BourseManager::Listings changed;
        for (const ActionResult& offer : reply.GetList()) {
            changed.push_back({ .uid = offer.Get<int64_t>("uid"),
                .userId = offer.Get<int>("userId"),
                .itemId = offer.Get<int>("itemId"),
                .count = offer.Get<int>("itemCount"),
                .onePrice = offer.Get<int>("onePrice"),
                .putTime = DateTime(offer.Get<int64_t>("putTime")) });
        }
        BourseManager::Instance().TakeListings(changed);
        SendEvent(EID_SwopItemDealWith);
    }
};

struct Action2415 final : Message<Action2415, 2415> {
    static constexpr Field Request[] = { { "type", Int32 }, { "itemUId", String }, { "itemId", Int32 },
        { "count", Int32 }, { "onePrice", Int32 }, { "itemBuyTime", String } };
    static constexpr Field Reply[] = { { "result", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Only a result of 1 shows the text that the item is now on offer. The event goes out for
        // other results too, so whoever waits for the answer also hears of a refusal.
        if (reply.Get<int>("result") == 1) {
            FloatWord::text(Util::FixedText("上架成功"));
        }
        SendEvent(EID_SwopItemDealWith);
    }
};

struct Action2416 final : Message<Action2416, 2416> {
    static constexpr Field Request[]
        = { { "itemUId", String }, { "itemId", Int32 }, { "count", Int32 }, { "isGuiding", Int32 } };
    static constexpr Field Reply[] = { { "itemId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The name for the message comes from the item table. An id that the table lacks costs
        // only the floating text; the event below still goes out.
        if (const auto item = TableItem::Instance().GetData(reply.Get<int>("itemId"))) {
            FloatWord::text(Format(Util::FixedText("成功购买了{0}"), Util::GetLanguageStr(item->itemName_id)));
        }
        SendEvent(EID_SwopItemDealWith);
    }
};

// The market of bones, which BonemarketManager keeps

void TellOfBonesOf(int userId)
{
    // The event carries the user id because it serves for the player's own bones as well as for
    // those of others; listeners can compare it with the id they show.
    auto param = MakePtr<BoneInfoEventParam>();
    param->userid = userId;
    EventManager::Instance().SendEvent(EID_BoneInfoUpdate, param);
}

struct Action2476 final : Message<Action2476, 2476> {
    static constexpr Field Reply[] = { { "ratio", Float }, { "type", Int32 }, { "surplusCount", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        BonemarketManager& market = BonemarketManager::Instance();
        // All three values are set before UpdateMyInfo, which takes no arguments and so can learn
        // of them only through the manager. The event comes last, under the player's own id.
        market.boneRatio = reply.Get<float>("ratio");
        market.boneType = reply.Get<int>("type");
        market.boneSurplusCount = reply.Get<int>("surplusCount");
        market.UpdateMyInfo();
        TellOfBonesOf(PlayerProfile::Instance().ID);
    }
};

struct Action2477 final : Message<Action2477, 2477> {
    static constexpr Field Request[] = { { "userId", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "userId", Int32 }, { "surplusCount", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        const int userId = reply.Get<int>("userId");
        // Without a valid user id, or while the bone market is still locked for the player, the
        // reply is dropped: no stock is stored and no event raised.
        if (userId < 1 || !Util::IsUnlockFunction(UnLockType::BoneMarket)) {
            return;
        }
        BonemarketManager& market = BonemarketManager::Instance();
        // Only a buyer keeps the stocks of others, and his own never goes in among them. For a
        // buyer with id 7, a reply of 40 for user 9 is stored as the stock of 9, while a reply for
        // user 7 only raises the event.
        if (market.boneType == BonemarketManager::Buyer && userId != PlayerProfile::Instance().ID) {
            market.SetStockOf(userId, reply.Get<int>("surplusCount"));
        }
        TellOfBonesOf(userId);
    }
};

struct Action2482 final : Message<Action2482, 2482> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reply[]
        = { { "ownLimit", Int32 }, { "buyLimit", Int32 }, { "profit", Int32 }, { "reduce", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        BonemarketManager& market = BonemarketManager::Instance();
        // The four levels arrive together and are all stored before the one event, so that no
        // listener sees a mix of old and new.
        market.boneOwnLimitLevel = reply.Get<int>("ownLimit");
        market.boneBuyLimitLevel = reply.Get<int>("buyLimit");
        market.boneProfitLevel = reply.Get<int>("profit");
        market.boneReduceLevel = reply.Get<int>("reduce");
        SendEvent(EID_BoneBuildUpdate);
    }
};

struct Action2483 final : Message<Action2483, 2483> {
    static constexpr Field Reply[] = { { "addMoney", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Stored without an event: whoever needs the sum has to read it from the manager.
        BonemarketManager::Instance().boneAddMoney = reply.Get<int>("addMoney");
    }
};

struct Action2484 final : Message<Action2484, 2484> {
    static constexpr Field Entry[]
        = { { "name", String }, { "logType", Int32 }, { "count", Int32 }, { "changeMoney", Int32 }, { "time", Int64 } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        // A reference to the manager's own list, so the insertions below last beyond this call.
        auto& log = BonemarketManager::Instance().boneLogList;
        for (const ActionResult& entry : reply.GetList()) {
            const BoneLogInfo info { entry.Get<std::string>("name"), entry.Get<int>("logType"), entry.Get<int>("count"),
                entry.Get<int>("changeMoney"), entry.Get<int64_t>("time") };
            // The server may send entries that are already held; only unknown ones are added, each
            // at the front. With C in the log, a reply of A, B gives B, A, C, and the same reply
            // again changes nothing. The last new entry of a reply thus ends up first.
            if (std::ranges::find(log, info) == log.end()) {
                log.insert(log.begin(), info);
            }
        }
    }
};

struct Action2615 final : Message<Action2615, 2615> {
    static constexpr Field Reply[] = { { "price", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // A price of 0 or less is no average: the last good one stays and no event is raised.
        if (const int price = reply.Get<int>("price"); price > 0) {
            BonemarketManager::Instance().boneAveragePrice = price;
            SendEvent(EID_BoneAveragePrice);
        }
    }
};

}

void AddMarketMessages(ActionFactory& factory)
{
    // Only the message types are listed; TellOfBonesOf is a plain helper and needs no
    // registration.
    factory.Add<Action2409, Action2415, Action2416, Action2476, Action2477, Action2482, Action2483, Action2484,
        Action2615>();
}
