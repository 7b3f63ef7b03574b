/*
 * Turns server replies about sign-ins, cards, funds, chests and grade or level offers into player
 * state. A message lists its wire fields in Request and Reply tables; its Apply reads the decoded
 * reply, writes to a singleton such as PlayerDaily, PlayerVip, PlayerPurchases, PlayerShops or
 * PlayerLevel, and then sends an event. The events come last because a listener that reads the
 * singletons must find the new values there. Two of the messages store nothing and only send
 * EID_RefreshEvent.
 */
#include "families/CardMessages.h"
#include "core/events/Events.h"
#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "features/home/NoticeManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "util/Time.h"
#include "util/text/ServerText.h"
#include "util/text/TableText.h"

namespace {

// Signing in

struct Action2022 final : Message<Action2022, 2022> {
    static constexpr Field Request[] = { { "signinType", Int32 }, { "index", Int32 } };
    static constexpr Field Reply[] = { { "isSuccess", Int32 }, { "first7daySigninNumber", Int32 } };
    // Neither reply field is read here. The sign-in fields of PlayerDaily are written by
    // Action2023, so listeners woken by this event still see what that message stored last.
    void Apply(const ActionResult&) override { SendEvent(EID_RefreshEvent); }
};

struct Action2023 final : Message<Action2023, 2023> {
    static constexpr Field Reply[] = { { "isSuccess", Int32 }, { "continueDays", Int32 },
        { "first7daySigninNumber", Int32 }, { "CumulativeSigninTimes", Int32 }, { "IsCumulativeSigninToday", Int32 },
        { "CumulativeSigninTurn", Int32 }, { "SupperSigninStr", String }, { "TotalMonthSignInGiftStr", String },
        { "CurMonthRepairSigninCounts", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerDaily& player = PlayerDaily::Instance();
        // Just the value 1 counts as signed in; 0, 2 or a negative number gives false.
        // IsCumulativeSigninToday below is looser and takes any positive number as true.
        player.IsSignInToday = reply.Get<int>("isSuccess") == 1;
        player.CurMonthSigninDays = reply.Get<int>("continueDays");
        player.First7DaysSigninTimes = reply.Get<int>("first7daySigninNumber");
        player.CumulativeSigninDays = reply.Get<int>("CumulativeSigninTimes");
        player.IsCumulativeSigninToday = reply.Get<int>("IsCumulativeSigninToday") > 0;
        player.CumulativeSigninTurn = reply.Get<int>("CumulativeSigninTurn");
        player.SupperSigninStr = reply.Get<std::string>("SupperSigninStr");
        // The comma-separated text replaces the whole list, so nothing from an earlier month or
        // reply is left in it.
        player.TotalMonthSignInGiftList
            = ServerText::Numbers(reply.Get<std::string>("TotalMonthSignInGiftStr"), ',', true);
        player.RestRepairCounts = reply.Get<int>("CurMonthRepairSigninCounts");
        SendEvent(EID_RefreshEvent);
    }
};

struct Action5053 final : Message<Action5053, 5053> {
    static constexpr Field Request[] = { { "id", Int32 } };
    void Apply(const ActionResult&) override { SendEvent(EID_RefreshEvent); }
};

struct Action5054 final : Message<Action5054, 5054> {
    static constexpr Field Signed[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "list", PlainList, Signed } };
    void Apply(const ActionResult& reply) override
    {
        // The list is emptied first so that it mirrors the reply. Without this, ids would pile up
        // each time the message arrives; a reply with no entries leaves the list empty.
        PlayerVip::Instance().VipSignList.clear();
        for (const ActionResult& entry : reply.GetList("list")) {
            PlayerVip::Instance().VipSignList.push_back(entry.Get<int>("id"));
        }
        SendEvent(EID_UpdateVipSign);
    }
};

// Cards

struct Action2050 final : Message<Action2050, 2050> {
    static constexpr Field Request[] = { { "Vip_level", Int32 } };
    static constexpr Field Reply[] = { { "vip_level_str", String }, { "vip_buy_times_str", String } };
    void Apply(const ActionResult& reply) override
    {
        // Gives exactly two numbers, one per card, whatever the length of the text: "30" becomes
        // {30, 0} and "30,12,5" becomes {30, 12}. The copy into VipRest below relies on that fixed
        // length.
        const auto ofBothCards = [&](std::string_view name) {
            std::vector<int> numbers = ServerText::Numbers(reply.Get<std::string>(name), ',', true);
            numbers.resize(2);
            return numbers;
        };
        const std::vector<int> days = ofBothCards("vip_level_str");
        // It is told again after an absence, and with a day less each morning.
        const bool isNew = !std::ranges::equal(days, PlayerVip::Instance().VipRest, std::ranges::less_equal());
        // Has to come after the comparison, which needs the old days. The copy overwrites elements
        // and does not grow VipRest, so VipRest must already hold two.
        std::ranges::copy(days, PlayerVip::Instance().VipRest.begin());
        PlayerVip::Instance().VipBuyTimes = ofBothCards("vip_buy_times_str");
        // Only the card UI event depends on a rise in days. The three events after it go out on
        // every reply, including repeated ones.
        if (isNew) {
            SendEvent(EID_RefreshCardUI);
        }
        SendEvent(EID_GetFirstPurchaseAwardStateChanged);
        constexpr int kCards = 4;
        SendEvent(EID_RefreshPlayerDataUI, MakePtr<Event_RefreshPlayerDataUI>(kCards));
        SendEvent(EID_RefreshEvent);
    }
};

// The request names one type, but the reply carries the numbers of both month cards, so both sets
// are overwritten whichever type was asked for.
struct Action2138 final : Message<Action2138, 2138> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reply[] = { { "month_card_purchase1", Int32 }, { "month_card_purchase2", Int32 },
        { "month_card_rest_days_1", Int32 }, { "month_card_rest_days_2", Int32 }, { "month_card_get_today_1", Int32 },
        { "month_card_get_today_2", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerPurchases& player = PlayerPurchases::Instance();
        player.MonthCardPurchaseCount_1 = reply.Get<int>("month_card_purchase1");
        player.MonthCardPurchaseCount_2 = reply.Get<int>("month_card_purchase2");
        player.MonthCardRestDays_1 = reply.Get<int>("month_card_rest_days_1");
        player.MonthCardRestDays_2 = reply.Get<int>("month_card_rest_days_2");
        // The server sends a number and any positive one becomes true; 0 and negative numbers
        // become false.
        player.MonthCardIsGetToday1 = reply.Get<int>("month_card_get_today_1") > 0;
        player.MonthCardIsGetToday2 = reply.Get<int>("month_card_get_today_2") > 0;
        SendEvent(EID_RefreshEvent);
    }
};

// Start times and day counts are stored as they come. No remaining time or end is worked out here,
// so code that needs one has to combine the two values itself.
struct Action6019 final : Message<Action6019, 6019> {
    static constexpr Field Reply[] = { { "smallCardStartTime", Ticks }, { "smallCardContineDays", Int32 },
        { "bigCardStartTime", Ticks }, { "bigCardContineDays", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerPurchases& player = PlayerPurchases::Instance();
        player.SmallCardStartTime = reply.Get<DateTime>("smallCardStartTime");
        player.SmallCardContineDays = reply.Get<int>("smallCardContineDays");
        player.BigCardStartTime = reply.Get<DateTime>("bigCardStartTime");
        player.BigCardContineDays = reply.Get<int>("bigCardContineDays");
        SendEvent(EID_RefreshEvent);
    }
};

struct Action2799 final : Message<Action2799, 2799> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reply[]
        = { { "lastGetDoubleMonthCardAwardTime", Ticks }, { "lastGetFreeAwardTime", Ticks } };
    void Apply(const ActionResult& reply) override
    {
        PlayerPurchases::Instance().lastGetDoubleMonthCardAwardTime
            = reply.Get<DateTime>("lastGetDoubleMonthCardAwardTime");
        // Mind the names: lastGetFreeAwardTime from the reply is kept as
        // lastGetDbMonthCardAwardTime, which is a different member from
        // lastGetDoubleMonthCardAwardTime just above.
        PlayerPurchases::Instance().lastGetDbMonthCardAwardTime = reply.Get<DateTime>("lastGetFreeAwardTime");
        SendEvent(EID_RefreshEvent);
    }
};

// Funds, and rewards for chests, grades and levels

struct Action2137 final : Message<Action2137, 2137> {
    static constexpr Field Request[] = { { "id", Int32 }, { "type", Int32 } };
    static constexpr Field Reply[]
        = { { "gainAwardString", String }, { "buyStateStr", String }, { "allGetTimeStr", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerPurchases& player = PlayerPurchases::Instance();
        // Each text is parsed into a fresh dictionary that replaces the former one, so a key the
        // server no longer sends disappears. The first two hold whole numbers, the third holds
        // times.
        player.GrowFundDic = Util::GetDic_IntType(reply.Get<std::string>("gainAwardString"));
        player.GrowBuys = Util::GetDic_IntType(reply.Get<std::string>("buyStateStr"));
        player.GrowAllGetTimes = Util::GetDic_DateTimeType(reply.Get<std::string>("allGetTimeStr"));
        SendEvent(EID_RefreshEvent);
    }
};

struct Action6016 final : Message<Action6016, 6016> {
    static constexpr Field Request[] = { { "activityId", Int32 }, { "id", Int32 } };
    static constexpr Field Reply[] = { { "id", String }, { "buy", String }, { "award", String } };
    void Apply(const ActionResult& reply) override
    {
        // The three texts are passed on unparsed, and UpdateFateFund takes them apart. In the
        // reply "id" is a String, although the request sends an Int32 under the same name.
        PlayerPurchases::Instance().UpdateFateFund(
            reply.Get<std::string>("id"), reply.Get<std::string>("buy"), reply.Get<std::string>("award"));
        SendEvent(EID_FateFundUpdate);
    }
};

struct Action2135 final : Message<Action2135, 2135> {
    static constexpr Field Request[] = { { "index", Int32 } };
    static constexpr Field Reply[] = { { "sum_chest_r", Int32 }, { "sum_chest_sr", Int32 }, { "sum_chest_ssr", Int32 },
        { "sum_chest_str", String }, { "sum_chest_times_str", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerShops& player = PlayerShops::Instance();
        // This text and sum_chest_times_str are stored as sent; whoever reads them has to do the
        // parsing.
        player.TotalChestGetStr = reply.Get<std::string>("sum_chest_str");
        player.TotalChestGet_R = reply.Get<int>("sum_chest_r");
        player.TotalChestGet_SR = reply.Get<int>("sum_chest_sr");
        player.TotalChestGet_SSR = reply.Get<int>("sum_chest_ssr");
        player.TotalChestTimesStr = reply.Get<std::string>("sum_chest_times_str");
        SendEvent(EID_RefreshEvent);
    }
};

struct Action2200 final : Message<Action2200, 2200> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Offer[] = { { "id", Int32 }, { "state", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Offer }, { "endTime", Int64 } };
    void Apply(const ActionResult& reply) override
    {
        // Offers are updated one at a time and nothing is cleared first, so this loop does not
        // touch an offer that the reply leaves out.
        for (const ActionResult& offer : reply.GetList()) {
            PlayerLevel::Instance().RefreshGradeEvent(offer.Get<int>("id"), offer.Get<int>("state"));
        }
        // An end time of 0 or less is ignored and the one stored earlier stays in force.
        if (const auto end = reply.Get<int64_t>("endTime"); end > 0) {
            PlayerLevel::Instance().GradeEventEndTime = end;
        }
        SendEvent(EID_RefreshEvent);
    }
};

struct Action2201 final : Message<Action2201, 2201> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Offer[] = { { "id", Int32 }, { "state", Int32 }, { "onsale_end_time", Int64 } };
    static constexpr Field Reply[] = { { "Children_1", List, Offer } };
    void Apply(const ActionResult& reply) override
    {
        // Works in two passes: the reply's offers are merged into PlayerLevel, then the whole
        // LevelEventList is searched for the next offer to end. The search must come second, and
        // it also covers offers that this reply did not mention.
        PlayerLevel& player = PlayerLevel::Instance();
        for (const ActionResult& offer : reply.GetList()) {
            player.RefrshLevelEvent(
                offer.Get<int>("id"), offer.Get<int>("state"), offer.Get<int64_t>("onsale_end_time"));
        }
        const int64_t now = Util::GetCurrentDateTime().Ticks();
        // Zero stands for "none found yet", which is why the test below accepts any candidate
        // while first is 0.
        int64_t first = 0;
        for (const auto& offer : player.LevelEventList) {
            // Picks the earliest end among offers in state 1 that are still running. If now is 100
            // and such offers end at 90, 150 and 120, first goes to 150 and then 120; 90 is past,
            // and an offer in another state ending at 110 is passed over. An end equal to now no
            // longer counts.
            if (const int64_t end = offer->onsale_end_time; offer->state == 1 && end > now && (!first || end < first)) {
                first = end;
            }
        }
        // Stored even when it is 0, so that the end of an expired offer does not linger.
        player.MinLevelEventEndTime = first;
        // The flag is reset on every reply that leaves an offer running, not just when a new offer
        // appears.
        if (first != 0) {
            NoticeManager::Instance().ClickedNewbieSupport = false;
        }
        SendEvent(EID_RefreshEvent);
    }
};

}

// The structs above sit in an unnamed namespace, so no other source file can name them. A new
// message therefore has to be added to this list to reach the factory.
void AddCardMessages(ActionFactory& factory)
{
    factory.Add<Action2022, Action2023, Action5053, Action5054, Action2050, Action2138, Action6019, Action2799,
        Action2137, Action6016, Action2135, Action2200, Action2201>();
}
