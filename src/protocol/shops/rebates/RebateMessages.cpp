/*
 * Keeps the state of limited shops, free boxes, funds and one weekly special in line with the
 * server. Replies replace whole lists and dictionaries in EventData, PlayerShops and
 * PlayerPurchases, and an event follows. Shop claims carry only a request, since their result
 * comes back through the list messages. Action2651 is the exception among the replies: it stores
 * nothing and shows the rewards in a pop-up. Action3404 is a Service and branches on its function
 * number.
 */
#include "families/RebateMessages.h"
#include "core/events/Events.h"
#include "core/events/Shops.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerShops.h"
#include "core/player/StageRecords.h"
#include "features/events/EventData.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/Service.h"
#include "ui/framework/RewardPopUps.h"
#include "util/text/TableText.h"

namespace {

// Limited shops: a claim is answered by a push of the state

struct Action2635 final : Message<Action2635, 2635> {
    static constexpr Field Request[] = { { "activityId", Int32 }, { "shopId", Int32 } };
};

struct Action2639 final : Message<Action2639, 2639> {
    static constexpr Field Request[] = { { "shopId", Int32 } };
};

struct Action2649 final : Message<Action2649, 2649> {
    static constexpr Field Request[] = { { "shopId", Int32 } };
};

struct Action2636 final : Message<Action2636, 2636> {
    static constexpr Field Goods[] = { { "key", Int32 }, { "id", Int32 }, { "bought", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Goods } };
    void Apply(const ActionResult& reply) override
    {
        // The assignment empties the shared dictionary and yields a reference to it, so shops is
        // the stored dictionary and not a copy. Shops missing from the reply are gone afterwards.
        auto& shops = EventData::Instance().limitShopDic = {};
        for (const ActionResult& goods : reply.GetList()) {
            // Rows are grouped by key, and a key's list is created when it first turns up. Rows
            // (7, 1, 0), (7, 2, 1) and (8, 5, 0) give shop 7 two goods and shop 8 one, in the
            // order of the reply.
            shops[goods.Get<int>("key")].push_back({ goods.Get<int>("id"), goods.Get<int>("bought") });
        }
        SendEvent(EID_LimitShopUpdate);
    }
};

struct Action2640 final : Message<Action2640, 2640> {
    static constexpr Field Goods[] = { { "key", Int32 }, { "id", Int32 }, { "bought", Int32 }, { "endTime", Ticks } };
    static constexpr Field Reply[] = { { "Children_1", List, Goods } };
    void Apply(const ActionResult& reply) override
    {
        // Built like limitShopDic but kept apart from it, with an end time for each item. Both
        // messages send EID_LimitShopUpdate, so a listener has to look at both dictionaries.
        auto& shops = EventData::Instance().treasureShopDic = {};
        for (const ActionResult& goods : reply.GetList()) {
            shops[goods.Get<int>("key")].push_back(
                { goods.Get<int>("id"), goods.Get<int>("bought"), goods.Get<DateTime>("endTime") });
        }
        SendEvent(EID_LimitShopUpdate);
    }
};

struct Action2650 final : Message<Action2650, 2650> {
    static constexpr Field Goods[] = { { "id", Int32 }, { "bought", Int32 } };
    static constexpr Field Reply[] = { { "group", Int32 }, { "Children_1", List, Goods } };
    void Apply(const ActionResult& reply) override
    {
        EventData& events = EventData::Instance();
        // The group is sent once for the whole reply, so it is stored beside the list and not in
        // each item. The two must be replaced together, before the event.
        events.openServerGroup = reply.Get<int>("group");
        events.openServerList.clear();
        for (const ActionResult& goods : reply.GetList()) {
            events.openServerList.push_back({ goods.Get<int>("id"), goods.Get<int>("bought") });
        }
        SendEvent(EID_OpenServerUpdate);
    }
};

// Free boxes

struct Action2652 final : Message<Action2652, 2652> {
    static constexpr Field Reply[] = { { "time1", Ticks }, { "time2", Ticks }, { "time3", Ticks } };
    void Apply(const ActionResult& reply) override
    {
        PlayerShops::Instance().shopBoxFreeTime1 = reply.Get<DateTime>("time1");
        PlayerShops::Instance().shopBoxFreeTime2 = reply.Get<DateTime>("time2");
        PlayerShops::Instance().shopBoxFreeTime3 = reply.Get<DateTime>("time3");
        SendEvent(EID_ShopNewBoxFree);
    }
};

struct Action2792 final : Message<Action2792, 2792> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reply[] = { { "gainAwardString", String } };
    void Apply(const ActionResult& reply) override
    {
        // Here gainAwardString holds times, while the funds below parse a field of the same name
        // as whole numbers. The name alone does not tell the format.
        PlayerPurchases::Instance().freeBoxDic = Util::GetDic_DateTimeType(reply.Get<std::string>("gainAwardString"));
        SendEvent(EID_FreeBoxDicRefreshed);
    }
};

// Funds

struct Action2651 final : Message<Action2651, 2651> {
    static constexpr Field Reward[] = { { "id", Int32 }, { "count", Int32 }, { "extra", Int32 } };
    static constexpr Field Reply[] = { { "type", Int32 }, { "Children_1", List, Reward } };
    void Apply(const ActionResult& reply) override
    {
        FundPopUp::Rewards main, extra;
        for (const ActionResult& record : reply.GetList()) {
            // Picks the list by reference, adds an empty reward to it and fills that in place. An
            // extra of 0 or less goes to main, 1 or more to extra. The reference is used only
            // until the next round, because a later emplace_back may move the elements.
            auto& reward = (record.Get<int>("extra") < 1 ? main : extra).emplace_back();
            reward.item_id = record.Get<int>("id");
            reward.num = record.Get<int>("count");
        }
        // Without a main reward nothing is shown, even if there are extra ones, and the pop-up is
        // not even asked for. The pointer can be null, hence the test before ShowReward.
        if (const Maybe<FundPopUp> popUp = main.empty() ? nullptr : FundPopUp::Instance()) {
            popUp->ShowReward(reply.Get<int>("type"), main, extra);
        }
    }
};

struct Action2683 final : Message<Action2683, 2683> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[]
        = { { "group", String }, { "buy", String }, { "award", String }, { "today", String }, { "days", String } };
    void Apply(const ActionResult& reply) override
    {
        // Only the group dictionary has text as its values; the four after it hold whole numbers.
        // All five are replaced, so they describe the same moment once the event goes out.
        PlayerPurchases::Instance().BeastGroup = Util::GetDic_StringType(reply.Get<std::string>("group"));
        PlayerPurchases::Instance().BeastBuys = Util::GetDic_IntType(reply.Get<std::string>("buy"));
        PlayerPurchases::Instance().BeastAwards = Util::GetDic_IntType(reply.Get<std::string>("award"));
        PlayerPurchases::Instance().BeastSignToday = Util::GetDic_IntType(reply.Get<std::string>("today"));
        PlayerPurchases::Instance().BeastSignDays = Util::GetDic_IntType(reply.Get<std::string>("days"));
        SendEvent(EID_RefreshEvent);
    }
};

struct Action2794 final : Message<Action2794, 2794> {
    static constexpr Field Request[] = { { "id", Int32 }, { "type", Int32 } };
    static constexpr Field Reply[]
        = { { "gainAwardString", String }, { "buyStateStr", String }, { "allGetTimeStr", String } };
    void Apply(const ActionResult& reply) override
    {
        // Action2797 declares the same tables and parses them in the same way, but fills the Tower
        // members. Keep the two in step if the format changes.
        PlayerPurchases::Instance().LevelFunds = Util::GetDic_IntType(reply.Get<std::string>("gainAwardString"));
        PlayerPurchases::Instance().LevelBuys = Util::GetDic_IntType(reply.Get<std::string>("buyStateStr"));
        PlayerPurchases::Instance().LevelAllGetTimes
            = Util::GetDic_DateTimeType(reply.Get<std::string>("allGetTimeStr"));
        SendEvent(EID_RefreshEvent);
    }
};

struct Action2797 final : Message<Action2797, 2797> {
    static constexpr Field Request[] = { { "id", Int32 }, { "type", Int32 } };
    static constexpr Field Reply[]
        = { { "gainAwardString", String }, { "buyStateStr", String }, { "allGetTimeStr", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerPurchases::Instance().TowerFunds = Util::GetDic_IntType(reply.Get<std::string>("gainAwardString"));
        PlayerPurchases::Instance().TowerBuys = Util::GetDic_IntType(reply.Get<std::string>("buyStateStr"));
        PlayerPurchases::Instance().TowerAllGetTimes
            = Util::GetDic_DateTimeType(reply.Get<std::string>("allGetTimeStr"));
        SendEvent(EID_RefreshEvent);
    }
};

// The animal special

struct Action3404 final : Service<Action3404, 3404> {
    // The enumerators count up from 0, so Info is 0, Take is 1 and TakeDaily is 2. Their order is
    // their number and must not be changed.
    enum Functions { Info, Take, TakeDaily };
    static constexpr Field State[]
        = { { "total", Int32 }, { "updated", Ticks }, { "taken", String }, { "daily", Ticks } };
    static constexpr Answer Replies[] = { { Info, State } };

    Ptr<ActionResult> Response() override
    {
        // Only Info has a layout in Replies, so only then are there state fields to read. For Take
        // and TakeDaily the stored data is left alone and no event is sent.
        if (function == Info) {
            const ActionResult& reply = *actionResult;
            // The weekly total goes to PlayerPurchases and the rest to PlayerEvents. Both are
            // written before the event, as a listener may need the two together.
            PlayerPurchases::Instance().Event09TotalWeekPurchaseRMB = reply.Get<int>("total");
            PlayerEvents::Instance().UpdateEvent09Data(
                reply.Get<DateTime>("updated"), reply.Get<std::string>("taken"), reply.Get<DateTime>("daily"));
            SendEvent(EID_Event09Changed);
        }
        // The result is passed back whichever function was answered, whereas Action2540 returns
        // null.
        return actionResult;
    }
};

}

void AddRebateMessages(ActionFactory& all)
{
    all.Add<Action2635, Action2636, Action2639, Action2640, Action2649, Action2650, Action2651, Action2652, Action2683,
        Action2792, Action2794, Action2797, Action3404>();
}
