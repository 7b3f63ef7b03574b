/*
 * Exchanges random goods, gifts, chests and prayers with the server, and registers the message
 * types with the action factory. Each type ties a number to static field tables for request and
 * reply. Handlers that have data to keep store it in PlayerShops, PlayerEvents or PlayerDaily
 * first and send their event afterwards, so listeners read state that is already up to date.
 */
#include "families/MainShopMessages.h"
#include "base/Lists.h"
#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerShops.h"
#include "features/shops/stores/EggResults.h"
#include "protocol/ActionFactory.h"
#include "protocol/MessageEvents.h"
#include "protocol/Service.h"
#include "ui/framework/UIFactory.h"
#include "util/text/ServerText.h"

namespace {

// The handler ignores the reply's content and just asks for everything to be refreshed.
struct Action2007 final : Message<Action2007, 2007> {
    static constexpr Field Request[] = { { "id", Int32 }, { "unlockPricetype", Int32 } };
    void Apply(const ActionResult&) override { SendEvent(EID_RefreshAllData); }
};

// The random goods

struct Action2134 final : Message<Action2134, 2134> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "shop_random_str", String }, { "buy_times_str", String } };
    // Goods string of the previous reply, empty until the first one comes. Being static, it
    // outlives a single message object and can be compared across replies.
    static inline std::string lastradomShopStr;

    void Apply(const ActionResult& reply) override
    {
        const auto goods = reply.Get<std::string>("shop_random_str");
        const auto top = UIFactory::Instance().GetTopPanel();
        // An earlier string must exist, the goods must differ from it, and a panel other than the
        // shop must lie on top. The first reply therefore raises no flag. The comparison has to
        // come before the next assignment, which makes both strings equal.
        if (!lastradomShopStr.empty() && lastradomShopStr != goods && top && top->ResID() != UIID_ShopNew) {
            PlayerDaily::Instance().NeedOpenShop = true;
        }
        lastradomShopStr = goods;
        const Ints ids = ServerText::Numbers(goods, ',', true);
        const Ints bought = ServerText::Numbers(reply.Get<std::string>("buy_times_str"), ',', true);
        auto& places = PlayerShops::Instance().ShopGoodsList;
        // The shortest of the three lists sets the limit: with 6 places, 6 ids and 4 counts,
        // places 0 to 3 are rewritten and the last two keep what they had. Writing through the
        // pointer reuses the existing entries instead of replacing them.
        for (size_t i = 0; i < std::min({ places.size(), ids.size(), bought.size() }); ++i) {
            *places[i] = { ids[i], bought[i] };
        }
        SendEvent(EID_ShopBuySucc);
    }
};

struct Action2188 final : Message<Action2188, 2188> {
    static constexpr Field Reply[] = { { "todayRefreshRandomShopTimes", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerShops::Instance().RefreshShopTimes = reply.Get<int>("todayRefreshRandomShopTimes");
        SendEvent(EID_RefreshShopTimesChanged);
    }
};

// The free gift

void TakeOverGifts(const ActionResult& reply)
{
    constexpr size_t kGifts = 3;
    PlayerShops& player = PlayerShops::Instance();
    player.CurrtenGiftID = reply.Get<int>("current_gift_id");
    player.GiftIDList = ServerText::Numbers(reply.Get<std::string>("gift_ids"), ',', true);
    // Brings the list to exactly three entries: a shorter reply is padded with zeros, a longer one
    // is cut. "5,7" becomes 5, 7, 0.
    player.GiftIDList.resize(kGifts);
}

struct Action2099 final : Message<Action2099, 2099> {
    static constexpr Field Request[] = { { "id", Int32 } };
    // Without gift_ids in the reply, GiftIDList is left alone; the handler changes just the
    // current gift and the time.
    static constexpr Field Reply[] = { { "current_gift_id", Int32 }, { "lastChooseGiftTime", Int64 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerShops::Instance().LastChooseGiftTimedate = reply.Get<int64_t>("lastChooseGiftTime");
        PlayerShops::Instance().CurrtenGiftID = reply.Get<int>("current_gift_id");
        SendEvent(EID_RefreshGiftUI);
    }
};

struct Action2100 final : Message<Action2100, 2100> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[]
        = { { "current_gift_id", Int32 }, { "gift_ids", String }, { "get_gift_times", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Sets the current gift and the list just as 2107 does. The event sent below is the one
        // 2134 uses too, so its listeners can't tell from it which of the two replies came.
        TakeOverGifts(reply);
        PlayerShops::Instance().PlayerGetGiftTimes = reply.Get<int>("get_gift_times");
        SendEvent(EID_ShopBuySucc);
    }
};

struct Action2107 final : Message<Action2107, 2107> {
    static constexpr Field Reply[] = { { "current_gift_id", Int32 }, { "gift_ids", String } };
    void Apply(const ActionResult& reply) override
    {
        TakeOverGifts(reply);
        SendEvent(EID_RefreshGiftUI);
    }
};

// Chests

struct Action2047 final : Message<Action2047, 2047> {
    static constexpr Field Request[] = { { "type", Int32 }, { "cost", Int32 } };
    static constexpr Field Result[]
        = { { "item_id", Int32 }, { "item_type", Int32 }, { "is_whole", Bool }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "buy_normal_times", Int32 }, { "rest_piece_count", Int32 },
        { "rest_hero_count", Int32 }, { "Children_1", List, Result } };
    void Apply(const ActionResult& reply) override
    {
        PlayerShops::Instance().NormalChestBuyTimes = reply.Get<int>("buy_normal_times");
        PlayerShops::Instance().RestPiecesCount = reply.Get<int>("rest_piece_count");
        auto param = MakePtr<EventParam_EggResults>();
        for (const ActionResult& each : reply.GetList()) {
            param->results.push_back({ .item_id = each.Get<int>("item_id"),
                .item_type = each.Get<int>("item_type"),
                .is_whole = each.Get<bool>("is_whole"),
                .num = each.Get<int>("count") });
        }
        // Sent even if no rows came, since the counts above are stored in any case. The results
        // event needs at least one row, so its listeners don't get an empty list.
        SendEvent(EID_UpdateHeroPieces);
        if (!param->results.empty()) {
            SendEvent(EID_UpdateHeroEggsResult, param);
        }
    }
};

/// The chest for gold.
struct Action3401 final : Service<Action3401, 3401> {
    static constexpr Field Info[] = { { "count", Int32 }, { "time", Ticks } };
    static constexpr Answer Replies[] = { { 0, Info } };
    Ptr<ActionResult> Response() override
    {
        PlayerShops::Instance().RefreshSuperChestData(
            actionResult->Get<int>("count"), actionResult->Get<DateTime>("time"));
        SendEvent(EID_GiftPackageChanged);
        return nullptr;
    }
};

/// The prayer chest. Only the caller hears of the groups that were drawn.
struct Action4006 final : Message<Action4006, 4006> {
    static constexpr Field Request[] = { { "handle", Int32 }, { "dreamId", Int32 }, { "count", Int32 } };
    static constexpr Field Group[] = { { "id", Int32 } };
    static constexpr Field Reply[]
        = { { "dreamId", Int32 }, { "percent", Int32 }, { "count", Int32 }, { "group", PlainList, Group } };
    void Apply(const ActionResult& reply) override
    {
        PlayerEvents::Instance().PrayDreamId = reply.Get<int>("dreamId");
        PlayerEvents::Instance().PrayPercent = reply.Get<int>("percent");
        PlayerEvents::Instance().PrayCount = reply.Get<int>("count");
        SendEvent(EID_freshPray);
    }
};

}

void AddMainShopMessages(ActionFactory& all)
{
    // The types sit in an unnamed namespace and can't be named from another source file, so a new
    // one has to be added to this list to be registered.
    all.Add<Action2007, Action2134, Action2188, Action2099, Action2100, Action2107, Action2047, Action3401,
        Action4006>();
}
