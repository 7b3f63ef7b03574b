/*
 * Handles the messages of several small event games: each reply is copied into the player or event
 * singletons, and most then raise an event for the screens. State is written before the event goes
 * out, because listeners may read the singletons at once. Prizes that are only to be shown travel
 * inside the event and are not kept. Two templates serve pairs of messages with the same reply:
 * the scratch card's state and its claim, and the jade and soul passes.
 */
#include "families/EventGameMessages.h"
#include "core/events/Events.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerWallet.h"
#include "features/events/EventData.h"
#include "features/events/EventPrizes.h"
#include "features/events/EventTokenManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "util/text/ServerText.h"

namespace {

// The scratch card

template <class Self, int Id> struct ScratchCardReply : Message<Self, Id> {
    static constexpr Wire::Field Cell[]
        = { { "userid", Wire::Int32 }, { "itemid", Wire::Int32 }, { "count", Wire::Int32 } };
    static constexpr Wire::Field Reply[] = { { "itemCount", Wire::Int32 }, { "totalCount", Wire::Int32 },
        { "getCount", Wire::Int32 }, { "awardStr", Wire::String }, { "Children_1", Wire::List, Cell } };
    void Apply(const ActionResult& reply) override
    {
        EventData& events = EventData::Instance();
        events.ScratchCardItemCount = reply.Get<int>("itemCount");
        events.ScratchCardTotalCount = reply.Get<int>("totalCount");
        events.ScratchCardGetCount = reply.Get<int>("getCount");
        events.ScratchCardAwardStr = reply.Get<std::string>("awardStr");
        // The list is rebuilt from each reply; without the clear, old entries would stay in front
        // of the new ones.
        events.ScratchCardEventList.clear();
        // GetList without a name reads the reply's single list, "Children_1".
        for (const ActionParam& cell : reply.GetList()) {
            events.ScratchCardEventList.push_back(
                { cell.Get<int>("userid"), cell.Get<int>("itemid"), cell.Get<int>("count") });
        }
        this->SendEvent(EID_RefreshEvent);
    }
};

struct Action2401 final : ScratchCardReply<Action2401, 2401> { };

struct Action2402 final : Message<Action2402, 2402> {
    static constexpr Field Request[] = { { "scratchCard_Num", Int32 } };
    static constexpr Field Reply[] = { { "itemCount", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Only the item count changes here; totals, awards and the list keep what 2401 or 2403
        // last brought.
        EventData::Instance().ScratchCardItemCount = reply.Get<int>("itemCount");
        SendEvent(EID_RefreshEvent);
    }
};

struct Action2403 final : ScratchCardReply<Action2403, 2403> {
    static constexpr Field Request[] = { { "scratchCard_type", Int32 }, { "scratchCard_subId", String } };
};

struct Action2601 final : Message<Action2601, 2601> {
    static constexpr Field Reply[] = { { "todayWinStreakGetGuaGuaLeIndex", Int32 }, { "todayWinStreak", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerDaily::Instance().TodayWinStreakGetScratchCardIndex = reply.Get<int>("todayWinStreakGetGuaGuaLeIndex");
        PlayerDaily::Instance().ToadyAcradeWinStreak_ScratchCard = reply.Get<int>("todayWinStreak");
        // The values are stored in any case; only the event is held back while sendManage is set.
        if (!EventData::Instance().sendManage) {
            SendEvent(EID_AccountGGL);
        }
    }
};

// Five in a row

struct Action2407 final : Message<Action2407, 2407> {
    static constexpr Field Request[] = { { "missionId", Int32 }, { "step", Int32 }, { "extraParam", Int32 } };
    static constexpr Field Reply[] = { { "progress", String } };
    void Apply(const ActionResult& reply) override
    {
        if (!Told()) { // an empty text is a board without progress
            return;
        }
        // The pieces below are views into this text, so it has to stay a named local for as long
        // as the loop runs.
        const auto text = reply.Get<std::string>("progress");
        EventData& events = EventData::Instance();
        events.wuziProgressDic.Clear();
        // A mission's number is its place in the text, counted from 1. A piece that is no number
        // sets nothing but still uses up its place: "3,x,5" sets mission 1 to 3 and mission 3 to
        // 5.
        for (int mission = 1; const std::string_view piece : Text::SplitViews(text, ',')) {
            if (const auto progress = ParseNumber<int>(piece)) {
                events.wuziProgressDic.Set(mission, *progress);
            }
            ++mission;
        }
        // Reads and clears the flag in one step, so one request from the screen causes one
        // refresh, and an update nobody asked for causes none.
        if (std::exchange(events.IsInUIRequest, false)) {
            SendEvent(EID_RefreshEvent);
        }
    }
};

struct Action2408 final : Message<Action2408, 2408> {
    static constexpr Field Request[] = { { "wuziId", Int32 } };
    static constexpr Field Reply[] = { { "taken", String } };
    void Apply(const ActionResult& reply) override
    {
        // The reply holds the whole list of what is taken, so it replaces the old one; no event is
        // raised.
        EventData::Instance().wuziGetList = ServerText::Numbers(reply.Get<std::string>("taken"));
    }
};

// The lucky chest and the three cards

struct Action2146 final : Message<Action2146, 2146> {
    static constexpr Field Request[] = { { "counts", Int32 } };
    static constexpr Field Prize[] = { { "item_id", Int32 }, { "item_counts", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Prize }, { "luck", Int32 }, { "resStr", String } };
    void Apply(const ActionResult& reply) override
    {
        const auto won = MakePtr<Event_LuckChestCallBack>();
        for (const ActionParam& prize : reply.GetList()) {
            // A reference into the dictionary, so that the second draw of an item adds to the
            // first: 2 and then 3 gives 5.
            int& count = won->dic[prize.Get<int>("item_id")]; // an item may be drawn twice
            // The sum is made in 64 bits and then held within int: 2000000000 twice would be
            // 4000000000 and becomes 2147483647, and a sum below 0 becomes 0.
            count = static_cast<int>(
                std::clamp<int64_t>(int64_t { count } + prize.Get<int>("item_counts"), 0, INT32_MAX));
        }
        won->res = reply.Get<std::string>("resStr");
        // The luck is kept in PlayerShops, while the prizes and the text go only with the event.
        PlayerShops::Instance().LuckChestCounts = reply.Get<int>("luck");
        SendEvent(EID_GetLuckChestRes, won);
    }
};

struct Action2147 final : Message<Action2147, 2147> {
    static constexpr Field Reply[] = { { "is_get_three_card_award", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerDaily::Instance().isGetThreeCardAward = reply.Get<int>("is_get_three_card_award") > 0;
        SendEvent(EID_ThreeCardRefresh);
    }
};

// The festival

struct Action2148 final : Message<Action2148, 2148> {
    static constexpr Field Request[] = { { "id", Int32 }, { "counts", Int32 } };
    static constexpr Field Reply[]
        = { { "buy_festival_shop_str", String }, { "festival_use", Int32 }, { "award_festival_money_count", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Purchases and money used are stored before either event, so both find the festival up to
        // date.
        PlayerEvents::Instance().InitFestivalDic(reply.Get<std::string>("buy_festival_shop_str"));
        PlayerWallet::Instance().festivalMoneyTotalUse = reply.Get<int>("festival_use");
        // The award is announced only when there is one; a count of 0 skips it, and the general
        // change below is still told.
        if (const int count = reply.Get<int>("award_festival_money_count"); count > 0) {
            const auto won = MakePtr<FuGetParam>();
            won->count = count;
            SendEvent(EID_ShowFuGet, won);
        }
        SendEvent(EID_FestivalInfoChanged);
    }
};

struct Action2149 final : Message<Action2149, 2149> {
    static constexpr Field Reply[] = { { "award_index", Int32 }, { "todayOnlineSec", Int32 },
        { "buy_festival_shop_str", String }, { "beginOfFestivalAwardTimeData", Int64 } };
    // Stores the festival's state without raising an event; a screen that is already open is not
    // told by this message.
    void Apply(const ActionResult& reply) override
    {
        PlayerEvents::Instance().FestivalAwardIndex = reply.Get<int>("award_index");
        PlayerEvents::Instance().FestivalOnLineSec = reply.Get<int>("todayOnlineSec");
        PlayerEvents::Instance().InitFestivalDic(reply.Get<std::string>("buy_festival_shop_str"));
        PlayerEvents::Instance().BeginOfFestivalAwardTimeData = reply.Get<int64_t>("beginOfFestivalAwardTimeData");
    }
};

struct Action2191 final : Message<Action2191, 2191> {
    static constexpr Field Reply[] = { { "bOpen", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerEvents::Instance().bForceOpenFestival = reply.Get<int>("bOpen") > 0;
    }
};

// The jade pass and the soul pass: a claim is answered by a push of the state

template <class Self, int Id> struct EventTokenPush : Message<Self, Id> {
    static constexpr Wire::Field Level[]
        = { { "tokenId", Wire::Int32 }, { "common", Wire::Int32 }, { "super", Wire::Int32 } };
    static constexpr Wire::Field Reply[] = { { "startTime", Wire::Ticks }, { "bought", Wire::Int32 },
        { "levels", Wire::List, Level }, { "allGetTime", Wire::Ticks } };

    // Writes one pass into the fields it is given, so that both passes can share the code. The two
    // dates have the same type and the compiler will not notice if they are swapped: the start
    // comes third, the time of taking all comes last.
    static void Store(const ActionResult& reply, std::vector<EventTokenInfo>& levels, DateTime& start, bool& bought,
        DateTime& allTaken)
    {
        levels.clear();
        for (const ActionParam& level : reply.GetList("levels")) {
            // The taken marks come as numbers and are kept as yes or no: common 1 and super 0
            // gives true and false.
            levels.push_back({ level.Get<int>("tokenId"), level.Get<int>("common") > 0, level.Get<int>("super") > 0 });
        }
        start = reply.Get<DateTime>("startTime");
        bought = reply.Get<int>("bought") > 0;
        allTaken = reply.Get<DateTime>("allGetTime");
        // Store is static and has no this, so the event is named through GameAction. It has to
        // stay last, after all the references are written.
        GameAction::SendEvent(EID_RefreshEvent);
    }
};

struct Action2493 final : EventTokenPush<Action2493, 2493> {
    void Apply(const ActionResult& reply) override
    {
        EventTokenManager& passes = EventTokenManager::Instance();
        Store(reply, passes.jadeTokenList, passes.jadeStartTime, passes.isBuyJadeToken, passes.jadeAllGetTime);
    }
};

struct Action2494 final : EventTokenPush<Action2494, 2494> {
    void Apply(const ActionResult& reply) override
    {
        EventTokenManager& passes = EventTokenManager::Instance();
        // Differs from the jade pass only in the fields it hands over; all five must belong to the
        // same pass.
        Store(reply, passes.soulTokenList, passes.soulStartTime, passes.isBuySoulToken, passes.soulAllGetTime);
    }
};

// Has no Apply: sending a claim marks nothing as taken here.
struct Action2495 final : Message<Action2495, 2495> {
    static constexpr Field Request[] = { { "tokenType", Int32 }, { "tokenId", Int32 }, { "isSuper", Int32 } };
};

}

// A message has to be listed here to be known to the factory; the templates are not listed
// themselves, only the actions made from them.
void AddEventGameMessages(ActionFactory& all)
{
    all.Add<Action2146, Action2147, Action2148, Action2149, Action2191, Action2401, Action2402, Action2403, Action2407,
        Action2408, Action2493, Action2494, Action2495, Action2601>();
}
