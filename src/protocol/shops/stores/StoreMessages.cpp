/*
 * Carries purchases, stock records and prices between the server and the shops of the game modes,
 * the guild, the wish shop, the daily offers and the markets. A reply is decoded by the field
 * tables of its type, and the handler puts the values into the manager or player singleton that
 * owns them, mostly followed by an event for the UI. Some handlers replace the stored collection
 * and others update single entries, so check which kind one is before changing what the server
 * sends. AddStoreMessages registers the types with the factory.
 */
#include "families/StoreMessages.h"
#include "base/Json.h"
#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "core/player/EventRecords.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "features/guild/GVGManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/shops/BonemarketManager.h"
#include "features/shops/BourseManager.h"
#include "features/shops/stores/LimitShopItemAdapter.h"
#include "protocol/ActionFactory.h"
#include "protocol/Service.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/shops/VipTables.h"
#include "util/text/ServerText.h"

#include <nlohmann/json.hpp>

namespace {

/// Of a JSON array of objects; the first of a key counts.
Dict<int, int> JsonPairs(const nlohmann::json& list, const char* key, const char* value)
{
    Dict<int, int> pairs;
    for (const nlohmann::json& entry : list) {
        // A missing key makes at() throw, while a missing value counts as 0. For id and time, the
        // entries (3, 2), (3, 9) and (4, no time) give 3 → 2 and 4 → 0.
        if (const int id = entry.at(key).get<int>(); !pairs.Contains(id)) {
            pairs.Set(id, entry.value(value, 0));
        }
    }
    return pairs;
}

// The shops of the modes

/// A purchase, answered with the counts of rows. With 0 and 0 it only asks for them.
template <class Self, int Id> struct CountedPurchase : Message<Self, Id> {
    static constexpr Wire::Field Request[] = { { "shopId", Wire::Int32 }, { "count", Wire::Int32 } };
    static constexpr Wire::Field Bought[] = { { "id", Wire::Int32 }, { "count", Wire::Int32 } };
    static constexpr Wire::Field Reply[] = { { "Children_1", Wire::List, Bought } };

    // Sets one count for each row and leaves other ids in the dictionary alone. The caller decides
    // by what it passes in whether the reply is an update or the whole truth: 2445 hands over the
    // dictionary as it stands, 2665 empties it first.
    static void Merge(const ActionResult& reply, Dict<int, int>& counts)
    {
        for (const ActionResult& row : reply.GetList()) {
            counts.Set(row.Get<int>("id"), row.Get<int>("count"));
        }
    }
};

struct Action2445 final : CountedPurchase<Action2445, 2445> {
    void Apply(const ActionResult& reply) override
    {
        // Counts that the reply doesn't name survive. With 1 → 2 and 5 → 1 stored, a row (1, 3)
        // leaves 1 → 3 and 5 → 1.
        Merge(reply, TrialTowerManager::Instance().shopInfoList);
        SendEvent(EID_TrialTowerShopUpdate);
    }
};

struct Action2665 final : CountedPurchase<Action2665, 2665> {
    void Apply(const ActionResult& reply) override
    {
        // The assignment empties the dictionary and yields a reference to it, which Merge then
        // fills. With 1 → 2 and 5 → 1 stored, a row (1, 3) leaves just 1 → 3, so the reply has to
        // name every row that should stay.
        Merge(reply, GVGManager::Instance().shopInfoList = {});
        SendEvent(EID_GVGShopUpdate);
    }
};

struct Action2694 final : CountedPurchase<Action2694, 2694> {
    void Apply(const ActionResult& reply) override
    {
        auto& records = ArenaBattleManager::Instance().arenaShopList;
        for (const ActionResult& row : reply.GetList()) {
            const int id = row.Get<int>("id");
            // These records are kept in a list, not in a dictionary, so the old record must go
            // before the new one is added, or the id would appear twice. The new record lands at
            // the end of the list and carries just the id and the count; its other fields start
            // from their defaults.
            std::erase_if(records, [id](const SaleGiftBagInfo& each) { return each.id == id; });
            records.push_back({ .id = id, .boughtCount = row.Get<int>("count") });
        }
        SendEvent(EID_ArenaShopUpdate);
    }
};

struct Action2210 final : Message<Action2210, 2210> {
    static constexpr Field Request[] = { { "guild_id", Int32 } };
    static constexpr Field Reply[] = { { "json", String } };
    void Apply(const ActionResult& reply) override
    {
        // Without guild data there is nowhere to keep the counts, so the reply is dropped and no
        // event is sent.
        if (const auto& guild = PlayerGuild::Instance().myGuildData) {
            const auto shop = ReadJson<nlohmann::json>(reply.Get<std::string>("json"));
            // Replaces the stored counts as a whole; a reply without "list" therefore leaves them
            // empty.
            guild->dic_shopBuyTimes_weekly = JsonPairs(shop.value("list", nlohmann::json::array()), "id", "time");
            SendEvent(EID_GuildShopDataUpdated);
        }
    }
};

struct Action2211 final : Message<Action2211, 2211> {
    static constexpr Field Request[] = { { "item_id", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "item_id", Int32 }, { "count", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        if (const auto& guild = PlayerGuild::Instance().myGuildData) {
            // Touches a single item. The count is stored as it came, not added to the earlier one,
            // so the server must send the total.
            guild->dic_shopBuyTimes_weekly.Set(reply.Get<int>("item_id"), reply.Get<int>("count"));
            SendEvent(EID_GuildShopDataUpdated);
        }
    }
};

// Describes the request alone; the handling of an answer is left to Message.
struct Action2648 final : Message<Action2648, 2648> {
    static constexpr Field Request[] = { { "shopId", Int32 }, { "count", Int32 } };
};

// One body for two shops that differ in the message number, the field of PlayerShops that is
// filled and the event sent. Records is a pointer to a member, so the aliases below fix the target
// field at compile time.
template <int Id, auto Records, EventID Event> struct ShopRecords final : Service<ShopRecords<Id, Records, Event>, Id> {
    static constexpr Wire::Field Info[] = { { "records", Wire::String } };
    static constexpr Wire::Answer Replies[] = { { 0, Info } };
    Ptr<ActionResult> Response() override
    {
        // The records are replaced as a whole, not merged with the earlier ones.
        PlayerShops::Instance().*Records
            = LimitShopItemAdapter::GetDictionary(this->actionResult->template Get<std::string>("records"));
        // The base class depends on the template's parameters, so its members are found only
        // through this->.
        this->SendEvent(Event);
        return nullptr;
    }
};
using Action3451 = ShopRecords<3451, &PlayerShops::XunBaoShopItems, EID_UpdateGoodData>;
using Action3452 = ShopRecords<3452, &PlayerShops::AchieveShopItems, EID_DecorationUpdate>;

// Decorations

struct Action2428 final : Message<Action2428, 2428> {
    static constexpr Field Request[] = { { "achieveItemId", Int32 } };
};

struct Action2427 final : Message<Action2427, 2427> {
    static constexpr Field Reply[] = { { "owned", String } };
    void Apply(const ActionResult& reply) override
    {
        // The numbers from the server go through the table first, and what OwnedWith returns
        // replaces the list. The event is shared with 3452, so its listeners are called for a
        // change of the owned decorations as well as of the shop's records.
        PlayerBag::Instance().decorationList
            = TableAchieveShop::Instance().OwnedWith(ServerText::Numbers(reply.Get<std::string>("owned")));
        SendEvent(EID_DecorationUpdate);
    }
};

// What is offered day by day

struct Action3402 final : Service<Action3402, 3402> {
    static constexpr Field Info[] = { { "time", Ticks }, { "bought", String } };
    static constexpr Answer Replies[] = { { 0, Info } };
    Ptr<ActionResult> Response() override
    {
        PlayerShops::Instance().RefreshShopDailyItems(
            actionResult->Get<DateTime>("time"), actionResult->Get<std::string>("bought"));
        SendEvent(EID_GiftPackageChanged);
        return nullptr;
    }
};

struct Action3412 final : Service<Action3412, 3412> {
    static constexpr Field Info[] = { { "normal", String }, { "vip", String } };
    static constexpr Answer Replies[] = { { 0, Info } };
    Ptr<ActionResult> Response() override
    {
        // Both dictionaries are replaced before the one event goes out, so a listener doesn't see
        // new normal counts beside old VIP ones.
        PlayerPurchases::Instance().DailyDiscountNormalCount
            = ServerText::Pairs(actionResult->Get<std::string>("normal"));
        PlayerPurchases::Instance().DailyDiscountVipCount = ServerText::Pairs(actionResult->Get<std::string>("vip"));
        SendEvent(EID_SyncDailyDiscount);
        return nullptr;
    }
};

/// The packages of the time-limited shop. The free one alone makes no shop.
struct Action2054 final : Message<Action2054, 2054> {
    static constexpr Field Request[] = { { "id", Int32 } };
    // A row of the reply has the same single id as the request, so the request's table serves for
    // both.
    static constexpr Field Reply[] = { { "Children_1", List, Request } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kFreePackage = 40000;
        Ints& offered = PlayerShops::Instance().timeLimitShopList = {};
        for (const ActionResult& package : reply.GetList()) {
            offered.push_back(package.Get<int>("id"));
        }
        // True if each offered id is the free package. 40000 alone gives 1 == 1 and the list is
        // cleared; 40000 and 7 give 1 against 2 and both stay. An empty list gives 0 == 0, and
        // clearing it changes nothing.
        if (std::ranges::count(offered, kFreePackage) == std::ssize(offered)) {
            offered.clear();
        }
        SendEvent(EID_RefreshTimeLimitShopUI);
    }
};

// The wish shop

struct Action2902 final : Message<Action2902, 2902> {
    static constexpr Field Request[] = { { "bGet", Int32 }, { "idIndex", String } };
    static constexpr Field Reply[] = { { "level", Int32 }, { "bGet", Int32 }, { "indexStr", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerEvents::Instance().wishShopWishList = ServerText::Numbers(reply.Get<std::string>("indexStr"));
        PlayerEvents::Instance().todayWishShopLevel = reply.Get<int>("level");
        // Any positive number counts as taken; 0 and below do not.
        PlayerEvents::Instance().todayWishShopGet = reply.Get<int>("bGet") > 0;
        SendEvent(EID_WishShopChanged);
    }
};

struct Action2903 final : Message<Action2903, 2903> {
    static constexpr Field Request[] = { { "shopItemId", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "buyStr", String } };
    void Apply(const ActionResult& reply) override
    {
        // The string holds pairs for the whole dictionary, which is replaced, so it has to cover
        // earlier purchases as well as the latest one.
        PlayerEvents::Instance().buyWishShopDic = ServerText::Pairs(reply.Get<std::string>("buyStr"));
        SendEvent(EID_WishShopChanged);
    }
};

struct Action2904 final : Message<Action2904, 2904> {
    static constexpr Field Request[] = { { "taskId", Int32 } };
    static constexpr Field Task[] = { { "data_id", Int32 }, { "data_step", Int32 }, { "data_state", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Task } };
    void Apply(const ActionResult& reply) override
    {
        // Emptied before filling, so a task that the reply leaves out disappears. Each task is a
        // new object; a pointer kept from an earlier reply goes on showing the old step and state.
        auto& tasks = PlayerEvents::Instance().wishShopTaskDic = {};
        for (const ActionResult& record : reply.GetList()) {
            const auto task = MakePtr<PlayerEvents::TaskData>();
            *task = { .Id = record.Get<int>("data_id"),
                .Step = record.Get<int>("data_step"),
                .State = record.Get<int>("data_state") };
            tasks.Set(task->Id, task);
        }
        SendEvent(EID_WishShopChanged);
    }
};

// Small counters

struct Action2046 final : Message<Action2046, 2046> {
    static constexpr Field Request[] = { { "ids", String }, { "useMoney", Int32 } };
    static constexpr Field Reply[] = { { "ids", String }, { "rankShopChangeCounts", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        constexpr size_t kGoods = 3;
        // Stored before the ids are looked at, so the count is kept even if the ids turn out to be
        // unusable.
        PlayerShops::Instance().RankShopChangeCounts = reply.Get<int>("rankShopChangeCounts");
        const auto ids = reply.Get<std::string>("ids");
        // The comparison is with the exact text, so "0, 0, 0" would not match and would be taken
        // as three goods. Of a longer list the first three count: "4,8,15,16" stores 4, 8 and 15.
        // With fewer than three the stored goods stay and no event is sent.
        if (ids == "0,0,0") { // the server holds none, and the client draws them
            PlayerShops::Instance().RefreshRankShopIDs(false);
        } else if (const Ints goods = ServerText::Numbers(ids); goods.size() >= kGoods) {
            PlayerShops::Instance().rankShopGoodsIDs.assign(goods.begin(), goods.begin() + kGoods);
            SendEvent(EID_UpdateRankShop);
        }
    }
};

struct Action2152 final : Message<Action2152, 2152> {
    static constexpr Field Request[] = { { "times", Int32 } };
    static constexpr Field Reply[] = { { "todayBuyTimes", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // No event follows, so a view has to read the new number by itself.
        PlayerShops::Instance().TodayBuyMedalTimes = reply.Get<int>("todayBuyTimes");
    }
};

struct Action2185 final : Message<Action2185, 2185> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "VIPShopState", String } };
    void Apply(const ActionResult& reply) override
    {
        // Read in full before the stored states are emptied, so an entry without "key", which
        // throws, leaves the old states in place.
        const auto told = JsonPairs(ReadJson<nlohmann::json>(reply.Get<std::string>("VIPShopState")), "key", "value");
        auto& states = PlayerVip::Instance().VipShopBuyStateDic = {};
        // The table decides which ids get a state. An id that the server names but the table lacks
        // is dropped, and each row of the table gets an entry even if the server didn't mention
        // it.
        for (const auto& row : TableVIPShop::Instance().Values()) {
            states.Set(static_cast<int>(row.id), told.Get(static_cast<int>(row.id)));
        }
        SendEvent(EID_VipShopBuyStateChanged);
    }
};

struct Action2202 final : Message<Action2202, 2202> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "success", Int32 } };
};

// The markets' prices

struct Action2448 final : Message<Action2448, 2448> {
    static constexpr Field Price[] = { { "key", Int32 }, { "value", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Price } };
    void Apply(const ActionResult& reply) override
    {
        // The old prices go first, so goods missing from the reply have no price afterwards. No
        // event is sent from here.
        auto& prices = BourseManager::Instance().checkPriceDic = {};
        for (const ActionResult& price : reply.GetList()) {
            prices.Set(price.Get<int>("key"), price.Get<int>("value"));
        }
    }
};

struct Action2485 final : Message<Action2485, 2485> {
    static constexpr Field Reply[] = { { "minPrice", Int32 }, { "maxPrice", Int32 }, { "dealBone", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The three values are overwritten together, and no event is sent from here.
        BonemarketManager& market = BonemarketManager::Instance();
        market.recentlyMinPrice = reply.Get<int>("minPrice");
        market.recentlyMaxPrice = reply.Get<int>("maxPrice");
        market.recentlyDealBone = reply.Get<int>("dealBone");
    }
};

}

void AddStoreMessages(ActionFactory& all)
{
    // Registration is by type, so the two aliases of ShopRecords stand here like the other
    // messages. A type that is missing from the list isn't registered by this function.
    all.Add<Action2445, Action2665, Action2694, Action2210, Action2211, Action2648, Action3451, Action3452, Action2428,
        Action2427, Action3402, Action3412, Action2054, Action2902, Action2903, Action2904, Action2046, Action2152,
        Action2185, Action2202, Action2448, Action2485>();
}
