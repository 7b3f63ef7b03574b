/*
 * Takes in replies about purchases, purchase totals, rebates and daily deals, and stores them in
 * PlayerPurchases, PlayerShops and EventData before telling listeners. Many replies pack lists
 * into text, which the two Lenient helpers split into numbers or groups of numbers. Daily deals
 * come as records instead, and two messages share one record layout and one reader for them. Two
 * replies also reach beyond the stored state, one to the analytics and one to MainFastShowManager.
 */
#include "families/RechargeMessages.h"
#include "core/events/Events.h"
#include "core/events/Shops.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerShops.h"
#include "features/events/EventData.h"
#include "features/home/MainFastShowManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "util/text/ServerText.h"

namespace {

/// Empty parts are skipped; what is no number is 0.
std::vector<int> LenientNumbers(std::string_view text)
{
    std::vector<int> numbers;
    // "3,,x,7" gives {3, 0, 7}. A skipped empty part shifts those after it, so an index into the
    // result matches the place in the text only when no part is empty.
    for (const std::string_view part : Text::SplitViews(text, ',')) {
        if (!part.empty()) {
            numbers.push_back(NumberOr<int>(part));
        }
    }
    return numbers;
}

// Splits on semicolons first and on commas inside each group: "1,2;;3" gives {{1, 2}, {3}}. A
// group made only of commas still yields an empty inner list, so readers must check the size
// before indexing.
std::vector<std::vector<int>> LenientGroups(std::string_view text)
{
    std::vector<std::vector<int>> groups;
    for (const std::string_view group : Text::SplitViews(text, ';')) {
        if (!group.empty()) {
            groups.push_back(LenientNumbers(group));
        }
    }
    return groups;
}

// First purchases

struct Action2049 final : Message<Action2049, 2049> {
    static constexpr Field Reply[] = { { "number", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerShops::Instance().CoinFirstBuyNumber = reply.Get<int>("number");
        SendEvent(EID_CoinFirstBuyNumberChanged);
    }
};

struct Action2064 final : Message<Action2064, 2064> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reply[] = { { "FirstPurchaseAwardState", Int32 }, { "SumPurchase", Int32 },
        { "FirstPurchaseAwardState_30", Int32 }, { "FirstPurchaseAwardState_68", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Of the four reply fields, only the states for 30 and 68 are stored.
        PlayerPurchases::Instance().CanGetFirstRechargeAwardState_30 = reply.Get<int>("FirstPurchaseAwardState_30");
        PlayerPurchases::Instance().CanGetFirstRechargeAwardState_68 = reply.Get<int>("FirstPurchaseAwardState_68");
        // CoinFirstBuyNumber itself is written by Action2049, so listeners to this event can be
        // called while that number is unchanged.
        SendEvent(EID_CoinFirstBuyNumberChanged);
        SendEvent(EID_GetFirstPurchaseAwardStateChanged);
    }
};

struct Action2481 final : Message<Action2481, 2481> {
    static constexpr Field Request[] = { { "type", Int32 }, { "day", Int32 } };
    static constexpr Field Reply[] = { { "first", String }, { "total", String } };
    void Apply(const ActionResult& reply) override
    {
        // Both texts are handed over as they came, and EventData does the unpacking.
        EventData::Instance().UpdatePurchase(reply.Get<std::string>("first"), reply.Get<std::string>("total"));
        SendEvent(EID_EventPurchaseUpdate);
    }
};

struct Action2710 final : Message<Action2710, 2710> {
    static constexpr Field Request[] = { { "day", Int32 } };
    static constexpr Field Reply[] = { { "FirstPurchaseAwardStateStrNew", String } };
    void Apply(const ActionResult& reply) override
    {
        // The parts stay text here, unlike the lists made by LenientNumbers, so a reader has to
        // compare strings or convert them.
        PlayerPurchases::Instance().CanGetFirstRechargeAwardStateNew
            = Text::Split(reply.Get<std::string>("FirstPurchaseAwardStateStrNew"), ",");
        SendEvent(EID_GetFirstPurchaseAwardStateChangedNew);
    }
};

// Totals and their rewards

struct Action2067 final : Message<Action2067, 2067> {
    static constexpr Field Request[]
        = { { "id", Int32 }, { "board_id", Int32 }, { "board_count", Int32 }, { "ui_get_id", Int32 } };
    // There is no Apply, so this number is not copied into any player state here.
    static constexpr Field Reply[] = { { "getSpendDiamondAwardNumber", Int32 } };
};

struct Action2136 final : Message<Action2136, 2136> {
    static constexpr Field Request[] = { { "id", Int32 } };
    // The type asked of Get in Apply follows the one declared here: Int32 is read as int, Int64 as
    // int64_t, Ticks as DateTime and String as std::string. Change both sides together.
    static constexpr Field Reply[] = { { "today_purchase_RMB", Int32 }, { "total_month_purchase_RMB", Int32 },
        { "total_purchase_RMB", Int32 }, { "total_purchase_str", String }, { "first_purchase_timeData", Int64 },
        { "unused", Int32 }, { "last_purchase_timeData", Ticks } };
    void Apply(const ActionResult& reply) override
    {
        PlayerPurchases& player = PlayerPurchases::Instance();
        player.TotalTodayPurchaseRMB = reply.Get<int>("today_purchase_RMB");
        player.TotalMonthPurchaseRMB = reply.Get<int>("total_month_purchase_RMB");
        player.TotalPurchaseRMB = reply.Get<int>("total_purchase_RMB");
        player.TotalPurchaseStr = reply.Get<std::string>("total_purchase_str");
        // The first purchase time stays a plain 64-bit number, while the last one below becomes a
        // DateTime. The two cannot be compared without converting one of them.
        player.FirstPurchaseTimeData = reply.Get<int64_t>("first_purchase_timeData");
        player.LastPurchaseTime = reply.Get<DateTime>("last_purchase_timeData");
        // Three events go out because the totals concern several groups of listeners.
        // EID_FirstPurchaseAddUpChanged is also what Action2906 sends for its own fields.
        SendEvent(EID_RefreshEvent);
        SendEvent(EID_RefreshPurchaseEvent);
        SendEvent(EID_FirstPurchaseAddUpChanged);
        // Reads the total back from the player, so it must stay below the line that stores
        // TotalPurchaseRMB; otherwise the analytics would get the previous amount.
        QoDataAnalyticsManager::Instance().SetSuperProperties({ { "total_recharge_amount", player.TotalPurchaseRMB } });
    }
};

struct Action2709 final : Message<Action2709, 2709> {
    static constexpr Field Request[] = { { "index", Int32 }, { "type", Int32 }, { "lianChongDangWeiIndex", Int32 } };
    static constexpr Field Reply[] = { { "LianChongHaoLiProgress", String },
        { "LianChongHaoLiIsGetAwardToday", String }, { "MeiRiChongZhiGetAwardStr", String },
        { "TianTianFanliGain", String }, { "TianTianFanLiProgress", Int32 }, { "bMeiRiShouChongGainToday", Int32 },
        { "MeiRiShouChongProgress", Int32 }, { "MeiRiShouChongBigAwardGainStr", String },
        { "TianTianFanLiCycle", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Returns a copy of the text. That temporary lives until the end of the statement using
        // it, which is long enough for the helpers, as they take views but keep only numbers.
        const auto text = [&](std::string_view name) { return reply.Get<std::string>(name); };
        PlayerPurchases& player = PlayerPurchases::Instance();
        player.TianTianFanLiCycle = reply.Get<int>("TianTianFanLiCycle");
        // This field and the next hold groups, so "2,1;0" is stored as {{2, 1}, {0}}. The other
        // texts of this reply are flat lists and go through LenientNumbers.
        player.LianChongHaoLiProArr = LenientGroups(text("LianChongHaoLiProgress"));
        player.LianChongHaoLiIsGainTodayArr = LenientGroups(text("LianChongHaoLiIsGetAwardToday"));
        player.MeiRiChongZhiGainList = LenientNumbers(text("MeiRiChongZhiGetAwardStr"));
        player.TianTianFanLiGainStr = LenientNumbers(text("TianTianFanliGain"));
        player.TianTianFanLiProgress = reply.Get<int>("TianTianFanLiProgress");
        player.bMeiRiShouChongGainToday = reply.Get<int>("bMeiRiShouChongGainToday");
        player.MeiRiShouChongProgress = reply.Get<int>("MeiRiShouChongProgress");
        player.MeiRiShouChongBigAwardGainList = LenientNumbers(text("MeiRiShouChongBigAwardGainStr"));
        SendEvent(EID_RefreshPurchaseEvent);
    }
};

struct Action2713 final : Message<Action2713, 2713> {
    static constexpr Field Request[] = { { "_id", Int32 } };
    static constexpr Field Reply[]
        = { { "NewYearEventTotalUseRMBDiamond", Int32 }, { "NewYearEventGainState", String } };
    void Apply(const ActionResult& reply) override
    {
        // The reply's NewYearEvent fields are kept under rebackDiamond names, so a search for one
        // name will not find the other.
        PlayerPurchases::Instance().rebackDiamondSumUse = reply.Get<int>("NewYearEventTotalUseRMBDiamond");
        PlayerPurchases::Instance().rebackDiamondGainList
            = LenientNumbers(reply.Get<std::string>("NewYearEventGainState"));
        SendEvent(EID_RefreshPurchaseEvent);
    }
};

struct Action2781 final : Message<Action2781, 2781> {
    static constexpr Field Reply[] = { { "OncePurchaseRebateState", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kTaken = 2;
        PlayerPurchases::Instance().OncePurchaseRebateState = reply.Get<int>("OncePurchaseRebateState");
        // SetFirst648 is called on every reply that carries state 2, not just on the change to it;
        // with any other state it is not called. It runs before the event, so listeners see its
        // effect.
        if (PlayerPurchases::Instance().OncePurchaseRebateState == kTaken) {
            MainFastShowManager::Instance().SetFirst648();
        }
        SendEvent(EID_RefreshPurchaseEvent);
    }
};

struct Action2798 final : Message<Action2798, 2798> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "gainAwardString", String }, { "purchaseCount", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // No separator is passed, so the text is split by the default of ServerText::Numbers and
        // not by the rules of LenientNumbers.
        PlayerPurchases::Instance().LeiJiChongZhiAwardGainList
            = ServerText::Numbers(reply.Get<std::string>("gainAwardString"));
        PlayerPurchases::Instance().LeiJiChongZhiPurchase = reply.Get<int>("purchaseCount");
        SendEvent(EID_LeiJiChongZhiChanged);
    }
};

struct Action2906 final : Message<Action2906, 2906> {
    static constexpr Field Reply[] = { { "todayId", Int32 }, { "state", Int32 }, { "lastRefreshTime", Ticks } };
    void Apply(const ActionResult& reply) override
    {
        PlayerPurchases::Instance().firstPurchaseAddUpTodayId = reply.Get<int>("todayId");
        PlayerPurchases::Instance().firstPurchaseAddUpState = reply.Get<int>("state");
        PlayerPurchases::Instance().firstPurchaseLastRefreshTime = reply.Get<DateTime>("lastRefreshTime");
        SendEvent(EID_FirstPurchaseAddUpChanged);
    }
};

// Daily deals: the claims are answered by a push of the state

constexpr Wire::Field kDailyDeal[] = { { "id", Wire::Int32 }, { "isGet", Wire::Int32 } };

// Shared by Action2609 and Action6020, whose lists both use the kDailyDeal layout; a change to
// that layout affects both. It builds a new list, empty when the reply has no records, and turns
// any positive isGet into true.
std::vector<DailyRechargeInfo> DailyDeals(const ActionResult& reply)
{
    std::vector<DailyRechargeInfo> deals;
    for (const ActionResult& deal : reply.GetList()) {
        deals.push_back({ deal.Get<int>("id"), deal.Get<int>("isGet") > 0 });
    }
    return deals;
}

struct Action2608 final : Message<Action2608, 2608> {
    static constexpr Field Request[] = { { "type", Int32 }, { "dailyId", Int32 } };
};
struct Action6021 final : Message<Action6021, 6021> {
    static constexpr Field Request[] = { { "type", Int32 }, { "dailyId", Int32 } };
};
struct Action6022 final : Message<Action6022, 6022> { };

struct Action2609 final : Message<Action2609, 2609> {
    static constexpr Field Reply[] = { { "group", String }, { "weekCard", Int32 }, { "weekCardStart", Ticks },
        { "Children_1", List, kDailyDeal } };
    void Apply(const ActionResult& reply) override
    {
        EventData& events = EventData::Instance();
        // Assigning the new list replaces the old one whole, so deals from an earlier group do not
        // stay behind.
        events.dailyRechargeList = DailyDeals(reply);
        events.dailyGroup = reply.Get<std::string>("group");
        events.buyWeekCard = reply.Get<int>("weekCard") > 0;
        events.weekCardStartTime = reply.Get<DateTime>("weekCardStart");
        SendEvent(EID_RefreshEvent);
    }
};

// Carries what Action2609 does plus a count, a state and oneKeyBuy. The shared values go to
// members ending in New, so the two sets of deals do not overwrite each other. Both messages send
// the same EID_RefreshEvent, which does not tell a listener which set has changed.
struct Action6020 final : Message<Action6020, 6020> {
    static constexpr Field Reply[] = { { "group", String }, { "weekCard", Int32 }, { "weekCardStart", Ticks },
        { "count", Int32 }, { "state", Int32 }, { "oneKeyBuy", Int32 }, { "Children_1", List, kDailyDeal } };
    void Apply(const ActionResult& reply) override
    {
        EventData& events = EventData::Instance();
        events.dailyRechargeListNew = DailyDeals(reply);
        events.dailyGroupNew = reply.Get<std::string>("group");
        events.buyWeekCardNew = reply.Get<int>("weekCard") > 0;
        events.weekCardStartTimeNew = reply.Get<DateTime>("weekCardStart");
        events.dailyRechargeCount = reply.Get<int>("count");
        events.dailyRechargeState = reply.Get<int>("state");
        events.dailyOneKeyBuy = reply.Get<int>("oneKeyBuy");
        SendEvent(EID_RefreshEvent);
    }
};

}

void AddRechargeMessages(ActionFactory& factory)
{
    factory.Add<Action2049, Action2064, Action2481, Action2710, Action2067, Action2136, Action2709, Action2713,
        Action2781, Action2798, Action2906, Action2608, Action6021, Action6022, Action2609, Action6020>();
}
