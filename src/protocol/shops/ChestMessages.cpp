/*
 * Handles the answers about chests, hero draws and gift packs. Most of them update PlayerShops and
 * raise an event, which lets listeners read the new state from there. Chest contents take another
 * path: ShowChestReward packs them into a parameter object and gives it to the result panel,
 * without storing them in PlayerShops. Hero awards likewise travel inside their event.
 * AddChestMessages registers the set with the factory.
 */
#include "families/ChestMessages.h"
#include "core/events/Home.h"
#include "core/events/Shops.h"
#include "core/player/PlayerShops.h"
#include "features/shops/ChestResult.h"
#include "net/requests/PurchaseRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/MessageEvents.h"
#include "settings/GameDefines.h"
#include "ui/framework/UIFactory.h"
#include "util/Time.h"
#include "util/text/ChatText.h"
#include "util/text/TableText.h"

namespace {

// Reads one list of the reward into a dictionary from type id to amount. The field names are
// parameters because animals, boards and pieces name theirs differently. If an id comes twice, the
// later record wins: (5, 2) followed by (5, 3) gives 5 -> 3.
Dict<int, int> AmountsIn(const ActionResult& reward, std::string_view list, std::string_view id, std::string_view count)
{
    Dict<int, int> amounts;
    for (const ActionResult& record : reward.GetList(list)) {
        amounts[record.Get<int>(id)] = record.Get<int>(count);
    }
    return amounts;
}

void ShowChestReward(const ActionResult& reward)
{
    auto result = MakePtr<OpenUIChestGetParam>();
    // The list names and field names here have to match the Reply of Action2130: lists 1 and 2
    // have their own field names, while lists 3 and 4 share the plain id and count.
    result->animalDic = AmountsIn(reward, "Children_1", "animal_type_id", "animal_count");
    result->boardDic = AmountsIn(reward, "Children_2", "board_type_id", "board_count");
    result->animalPeiceDic = AmountsIn(reward, "Children_3", "id", "count");
    result->boardPieceDic = AmountsIn(reward, "Children_4", "id", "count");
    result->money = reward.Get<int>("money");
    result->awardRate = reward.Get<int>("awardRate");
    result->chestID = reward.Get<int>("chestID");
    const int multiple = reward.Get<int>("multiple");
    // An explicit multiple comes first, and isDouble counts only without one. So multiple 3 with
    // isDouble 1 gives 3, multiple 0 with isDouble 1 gives kSixChests, and 0 with 0 gives
    // kOneChest. Despite its name the field holds a number, not a yes or no.
    result->is6Times = multiple >= 1       ? multiple
        : reward.Get<int>("isDouble") >= 1 ? OpenUIChestGetParam::kSixChests
                                           : OpenUIChestGetParam::kOneChest;

    // If the top panel is another one, open is empty, and the test below stops before using it. A
    // result panel already on show takes the further reward in, so several replies in a row do not
    // stack up panels; otherwise a new panel gets the result as its parameter.
    const Maybe<ChestResults> open = UIFactory::Instance().GetTopPanel().As<ChestResults>();
    if (open && open->IsShowingResult()) {
        open->Add(*result);
    } else {
        UIFactory::Instance().PushGamePanel(UIID_ChestGet, result);
    }
}

// The timed chests of the main screen

struct Action2129 final : Message<Action2129, 2129> {
    static constexpr Field Request[] = { { "index", Int32 }, { "type", Int32 }, { "skipType", Int32 } };
    static constexpr Field Reply[] = { { "unit_chest_timedata_str", String }, { "unit_chest_id_str", String },
        { "unit_chest_quick_count", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The two strings and the quick count go over in one call, before the event, so that
        // listeners find all three from the same reply.
        PlayerShops::Instance().UpdateUnitChestTimeDataList(reply.Get<std::string>("unit_chest_timedata_str"),
            reply.Get<std::string>("unit_chest_id_str"), reply.Get<int>("unit_chest_quick_count"));
        SendEvent(EID_UnitChestTimeDataListChanged);
    }
};

/// What was in a chest.
struct Action2130 final : Message<Action2130, 2130> {
    static constexpr Field Animal[] = { { "animal_type_id", Int32 }, { "animal_count", Int32 } };
    static constexpr Field Board[] = { { "board_type_id", Int32 }, { "board_count", Int32 } };
    static constexpr Field Piece[] = { { "id", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Animal }, { "Children_2", List, Board },
        { "Children_3", List, Piece }, { "Children_4", List, Piece }, { "money", Int32 }, { "awardRate", Int32 },
        { "isDouble", Int32 }, { "multiple", Int32 }, { "chestID", Int32 } };
    void Apply(const ActionResult& reply) override { ShowChestReward(reply); }
};

// Bought chests and draws

struct Action2133 final : Message<Action2133, 2133> {
    static constexpr Field Request[] = { { "id", Int32 }, { "counts", Int32 } };
    static constexpr Field Reply[] = { { "ChestSumUseDiamond", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The reply brings the value itself, not a difference, so it replaces the old one and a
        // repeated reply does no harm.
        PlayerShops::Instance().ChestSumUseDiamond = reply.Get<int>("ChestSumUseDiamond");
        SendEvent(EID_ShopBuySucc);
    }
};

struct Action2796 final : Message<Action2796, 2796> {
    static constexpr Field Reply[] = { { "chestCountString", String }, { "chestID", Int32 }, { "bLevelUp", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The flag decides only about the event, which names the chest that rose. The counts below
        // are replaced by every reply, level or no level.
        if (reply.Get<int>("bLevelUp") > 0) {
            auto param = MakePtr<ChestLevelUpParam>();
            param->chestID = reply.Get<int>("chestID");
            SendEvent(EID_ChestLevelUP, param);
        }
        PlayerShops::Instance().ChestCountDic = Util::GetDic_IntType(reply.Get<std::string>("chestCountString"));
    }
};

struct Action2771 final : Message<Action2771, 2771> {
    static constexpr Field Award[] = { { "typeID", Int32 }, { "count", Int32 }, { "bAnimal", Int32 } };
    static constexpr Field Request[] = { { "count", Int32 } };
    static constexpr Field Reply[] = { { "heroChestCounter", Int32 }, { "Children_1", List, Award } };
    void Apply(const ActionResult& reply) override
    {
        auto param = MakePtr<EventHeroGetInfoChanged>();
        for (const ActionResult& award : reply.GetList()) {
            param->list.push_back({ award.Get<int>("typeID"), award.Get<int>("count"), award.Get<int>("bAnimal") });
        }
        // A reply without awards opens no panel and raises no event, but still updates the counter
        // and the time below.
        if (!param->list.empty()) {
            // The panel is pushed without a parameter and the awards travel only in the event, so
            // it has to be there before the event goes out. The check keeps a second draw from
            // pushing the same panel again when it was the last one pushed.
            if (UIFactory::Instance().GetFinalPushEUIResID() != UIID_HeroGet) {
                UIFactory::Instance().PushGamePanel(UIID_HeroGet);
            }
            SendEvent(EID_HeroChestInfoChanged, param);
        }
        PlayerShops::Instance().heroChestCounter = reply.Get<int>("heroChestCounter");
        // Puts the time an hour into the past: at 14:00 it becomes 13:00. This stands outside the
        // test for awards, so an empty draw does not hold up the next one either.
        NetManager::LastHeroChsetTime = Util::GetCurrentDateTime().AddHours(-1); // the next draw may go out
    }
};

struct Action2151 final : Message<Action2151, 2151> {
    static constexpr Field Reply[] = { { "can_refresh_counts", Int32 }, { "propString", String } };
};
struct Action2641 final : Message<Action2641, 2641> {
    static constexpr Field Request[] = { { "count", Int32 } };
};

struct Action2642 final : Message<Action2642, 2642> {
    static constexpr Field Reply[] = { { "count", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerShops::Instance().TodayHeroCallBuyCount = reply.Get<int>("count");
        // The parameter object is sent with its default values; the new count itself is to be read
        // from PlayerShops.
        SendEvent(EID_HeroCallBuyCountUpdate, MakePtr<HeroCallBuyParam>());
    }
};

// Gift packs

struct Action2155 final : Message<Action2155, 2155> {
    static constexpr Field Reply[] = { { "giftPack", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerShops::Instance().giftPackList = Util::GetStrToGiftList(reply.Get<std::string>("giftPack"));
        // Works on the list just stored, so it has to follow the assignment and precede the event.
        PlayerShops::Instance().CheckGiftPackageListTimeOut();
        // With APPLE_AUDIT set, the packs are dropped before the event, so listeners find an empty
        // list whatever the server sent.
        if (GameDefines::APPLE_AUDIT) {
            PlayerShops::Instance().giftPackList.clear();
        }
        SendEvent(EID_GiftPackageChanged);
    }
};
struct Action2156 final : Message<Action2156, 2156> {
    static constexpr Field Request[] = { { "index", Int32 } };
    static constexpr Field Reply[] = { { "RESULT", String } };
};

}

void AddChestMessages(ActionFactory& factory)
{
    // Messages without an Apply of their own, such as Action2641, belong in this list too.
    factory.Add<Action2129, Action2130, Action2133, Action2796, Action2771, Action2151, Action2641, Action2642,
        Action2155, Action2156>();
}
