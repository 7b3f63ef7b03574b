/*
 * Keeps the player's bag in step with the server and reports on the use of items. Replies change
 * the shared PlayerBag: 2306 sets the sizes of stacks, 2307 removes stacks by uid, 2308 stores the
 * numbers of grids. Their events follow once the changes are made, so listeners can reread the
 * bag. In 2306 the total of an item is recounted from goodList after its stack has changed. Other
 * handlers announce a result or pass rewards on to the tutorial.
 */
#include "families/BagMessages.h"
#include "core/events/Events.h"
#include "core/events/Player.h"
#include "core/events/Room.h"
#include "core/player/GoodData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerTutorial.h"
#include "features/home/MainFastShowManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "settings/ItemSettings.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/Overlays.h"
#include "ui/widgets/FloatWord.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"

namespace {

/// Stacks of the bag that have changed. A stack is known by its item and when it was bought.
struct Action2306 final : Message<Action2306, 2306> {
    static constexpr Field Good[]
        = { { "UID", Int32 }, { "ItemID", Int32 }, { "Counts", Int32 }, { "isEnter", Int32 }, { "BuyTime", Int64 } };
    static constexpr Field Reply[] = { { "Children_1", List, Good } };

    void Apply(const ActionResult& reply) override
    {
        for (const ActionResult& record : reply.GetList()) {
            UpdateGoodList(record);
        }
        // Sent after the loop, so listeners meet the bag with the whole list applied; an empty
        // list sends these events too.
        SendEvent(EID_UpdateGoodData);
        SendEvent(EID_refreshEventActivity);
        SendEvent(EID_UpdateLimitHeroChest);
        SendEvent(EID_PlayerBaseDataChanged);
    }

private:
    static void UpdateGoodList(const ActionResult& record)
    {
        const int itemId = record.Get<int>("ItemID");
        // This is the new size of the stack, not a difference: 5 held and a Counts of 8 end as 8.
        const int count = record.Get<int>("Counts");
        const auto buyTime = record.Get<int64_t>("BuyTime");
        auto& goods = PlayerBag::Instance().goodList;
        // The uid plays no part in the match, and a stack already held keeps the uid it has.
        const auto held = std::find_if(goods.begin(), goods.end(),
            [&](const Ptr<GoodData>& good) { return good->itemId == itemId && good->buyTime == buyTime; });
        const int before = held == goods.end() ? 0 : (*held)->count;
        // Must come before the stack is changed, because NoticeGain works with the bag as it was.
        // From 3 to 5 with isEnter 0 gives a notice; an isEnter of 1 or more keeps the same gain
        // silent.
        if (count > before && record.Get<int>("isEnter") < 1) {
            NoticeGain(itemId, count);
        }
        if (held == goods.end()) {
            // A count of 0 for a stack that isn't held creates nothing.
            if (count > 0) {
                auto good = MakePtr<GoodData>();
                good->uid = record.Get<int>("UID");
                good->itemId = itemId;
                good->count = count;
                good->buyTime = buyTime;
                goods.push_back(good);
            }
        } else if (count > 0) {
            (*held)->count = count;
        } else {
            // The iterator is invalid from here on, so the tip is hidden by the itemId read from
            // the record. PlayerNews may have no instance, hence the check.
            goods.erase(held);
            if (const auto tips = PlayerNews::Instance()) {
                tips->HideNewItemTip(itemId);
            }
        }
        CountStacks(itemId);
    }

    /// What was bought on the market lies in stacks of its own.
    static void CountStacks(int itemId)
    {
        // Summed in 64 bits because several int stacks together can exceed an int: 2000000000 and
        // 500000000 make 2500000000, which is stored as 2147483647.
        int64_t total = 0;
        for (const Ptr<GoodData>& good : PlayerBag::Instance().goodList) {
            total += good->itemId == itemId ? good->count : 0;
        }
        if (auto& counts = PlayerBag::Instance().goodsCountDic; total < 1) {
            // An item with nothing left loses its entry instead of keeping a 0.
            counts.Remove(itemId);
        } else {
            counts.Set(itemId, static_cast<int>(std::min<int64_t>(total, INT32_MAX)));
        }
    }

    // The count is the whole new stack, not the amount gained.
    static void NoticeGain(int itemId, int count)
    {
        constexpr int kBeastLottery[] = { 81151, 81152 };
        if (Util::IsCanGoodUse(itemId, count)) {
            PlayerDaily::Instance().ShowCostRedPoint.push_back(itemId);
        }
        if (std::find(std::begin(kBeastLottery), std::end(kBeastLottery), itemId) != std::end(kBeastLottery)) {
            MainFastShowManager::Instance().SetBeastLotteryFlagEnter(false);
        }
    }
};

struct Action2307 final : Message<Action2307, 2307> {
    static constexpr Field Request[]
        = { { "UIDOrItemIDList", String }, { "countList", String }, { "typeList", String } };
    static constexpr Field Reply[] = { { "removeList", String } };
    void Apply(const ActionResult& reply) override
    {
        auto& goods = PlayerBag::Instance().goodList;
        // Each uid is searched afresh, because an erase invalidates iterators into the vector. A
        // uid that isn't held is passed over, as erasing end() is undefined.
        for (const int uid : FieldCodec::Numbers(reply.Get<std::string>("removeList"))) {
            const auto held
                = std::find_if(goods.begin(), goods.end(), [&](const Ptr<GoodData>& good) { return good->uid == uid; });
            if (held != goods.end()) {
                goods.erase(held);
            }
        }
        SendEvent(EID_UpdateGoodData);
    }
};

/// More room in the bag.
struct Action2308 final : Message<Action2308, 2308> {
    // Known stores the grid numbers as Opened does but shows no text; TooDear and Full show a text
    // and store nothing.
    enum Result { Opened = 1, Known = 2, TooDear = -2, Full = -1 };
    static constexpr Field Request[] = { { "targetGridNum", Int32 }, { "targetType", Int32 } };
    static constexpr Field Reply[] = { { "ret", Int32 }, { "OwnEquipmentGrid", Int32 }, { "OwnStoneGrid", Int32 },
        { "OwnConsumptionGrid", Int32 }, { "OwnMaterialGrid", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        const int result = reply.Get<int>("ret");
        if (result == Opened || result == Known) {
            PlayerBag::Instance().OwnEquipmentGrid = reply.Get<int>("OwnEquipmentGrid");
            PlayerBag::Instance().OwnStoneGrid = reply.Get<int>("OwnStoneGrid");
            PlayerBag::Instance().OwnConsumptionGrid = reply.Get<int>("OwnConsumptionGrid");
            PlayerBag::Instance().OwnMaterialGrid = reply.Get<int>("OwnMaterialGrid");
        }
        if (result == Opened || result == TooDear || result == Full) {
            // The last branch stands for Full alone, thanks to the condition above; a further
            // result let in there needs a branch of its own.
            FloatWord::text(result == Opened ? Util::FixedText("开启成功")
                    : result == TooDear      ? Util::FixedText("钻石不足")
                                             : Util::FixedText("拥有的格子已到达上限"));
        }
        // The event goes out whatever the result was, and its ret is a fixed 1, not the number
        // from the server.
        auto param = MakePtr<UpdateGoodDataParam>();
        param->ret = 1;
        SendEvent(EID_UpdateGoodData, param);
    }
};

struct Action2486 final : Message<Action2486, 2486> {
    static constexpr Field Request[] = { { "itemId", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "itemId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The type comes from the item table; an id without a row there, or an item of another
        // type, sends no event.
        const auto item = TableItem::Instance().GetData(reply.Get<int>("itemId"));
        if (item && item->itemtype == GameDefines::SummonItemType) {
            SendEvent(EID_UseRandomPiece);
        }
    }
};

/// Pieces have been combined.
struct Action2048 final : Message<Action2048, 2048> {
    static constexpr Field Request[] = { { "item_id", Int32 }, { "item_type", Int32 } };
    void Apply(const ActionResult&) override { SendEvent(EID_PieceCombineSucceed); }
};

struct Action12410 final : Message<Action12410, 12410> {
    static constexpr Field Request[] = { { "itemId", Int32 }, { "count", Int32 } };
};

struct Action2432 final : Message<Action2432, 2432> {
    static constexpr Field Reply[] = { { "awards", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerTutorial::Instance().UpdateTutorialAward(reply.Get<std::string>("awards"));
    }
};

}

void AddBagMessages(ActionFactory& factory)
{
    factory.Add<Action2306, Action2307, Action2308, Action2486, Action2048, Action12410, Action2432>();
}
