#include "families/ServiceMessages.h"
#include "core/EventID.h"
#include "core/EventParam.h"
#include "core/Pending.h"
#include "core/player/PlayerData.h"
#include "features/shops/UserBuffManager.h"
#include "net/services/UserPetsShopProxy.h"
#include "protocol/ActionFactory.h"
#include "protocol/Service.h"
#include "protocol/account/DiamondChange.h"

namespace {

/// Services around the player's account.
struct Action2550 final : Service<Action2550, 2550> {
    enum Agency {
        SyncRMBDiamond = 1,
        UseSelectablePackage = 2,
        UpdateBuffs = 4,
        SyncSweepingTickets = 8,
        SyncRenameTickets = 9,
        GetInfo = 11,
        RefreshList = 12,
        RefreshItem = 13,
        RefreshCount = 14,
        QuickBuyResponse = 16,
    };
    static constexpr Field Diamonds[] = { { "diamonds", Int32 }, { "change", Int32 }, { "reason", String } };
    static constexpr Field Success[] = { { "success", Bool } };
    static constexpr Field Buff[] = { { "Type", Int16 }, { "Value", String } };
    static constexpr Field Buffs[] = { { "buffs", PlainList, Buff } };
    static constexpr Field Count[] = { { "count", Int32 } };
    static constexpr Field Item[] = { { "ItemID", Int32 }, { "BoughtCount", Int32 } };
    static constexpr Field Shop[]
        = { { "RefreshTime", Ticks }, { "RefreshCount", Int16 }, { "Items", ShortList, Item } };
    static constexpr Field Goods[] = { { "RefreshCount", Int16 }, { "Items", ShortList, Item } };
    static constexpr Answer Replies[] = { { SyncRMBDiamond, Diamonds }, { UseSelectablePackage, Success },
        { UpdateBuffs, Buffs }, { SyncSweepingTickets, Count }, { SyncRenameTickets, Count }, { GetInfo, Shop },
        { RefreshList, Goods }, { RefreshItem, Item }, { RefreshCount, Count }, { QuickBuyResponse, Item } };

    Ptr<ActionResult> Response() override
    {
        const ActionResult& reply = *actionResult;
        switch (function) {
        case SyncRMBDiamond:
            ReportDiamondChange(reply.Get<int>("change"), reply.Get<std::string>("reason"));
            Player().RmbDiamond = reply.Get<int>("diamonds");
            SendEvent(EID_PlayerBaseDataChanged);
            break;
        case UseSelectablePackage:
            return MakePtr<ActionResult>(ActionResult::Of(reply.Get<bool>("success")));
        case SyncSweepingTickets:
            SendEvent(EID_SweepingTickets, EventParam::Create(reply.Get<int>("count")));
            break;
        case SyncRenameTickets:
            SendEvent(EID_RenameCards, EventParam::Create(reply.Get<int>("count")));
            break;
        case GetInfo:
        case RefreshList:
            UpdateShop(reply);
            break;
        case RefreshItem:
            UserPetsShopProxy::UpdateItem(ShopItem(reply));
            break;
        case RefreshCount:
            UserPetsShopProxy::SetRefreshCount(reply.Get<int>("count"));
            break;
        case UpdateBuffs:
            UserBuffManager::Instance().UpdateBuff(Adapters(reply));
            break;
        case QuickBuyResponse:
            SendEvent(EID_CloseQuickBuyPanel, EventParam::Create(ShopItem(reply)));
            break;
        default:
            break;
        }
        return nullptr;
    }

    static UserBuffManager::Buffs Adapters(const ActionResult& reply)
    {
        UserBuffManager::Buffs adapters;
        for (const ActionResult& record : reply.GetList("buffs")) {
            const UserBuff buff { record.Get<int16_t>("Type"), record.Get<std::string>("Value") };
            if (const Ptr<UserBuffAdapter> adapter = UserBuffAdapter::CreateAdapter(buff)) {
                adapters.Set(buff.Type, adapter);
            }
        }
        return adapters;
    }

    static UserPetsShopItem ShopItem(const ActionResult& item)
    {
        return { item.Get<int>("ItemID"), item.Get<int>("BoughtCount") };
    }

    void UpdateShop(const ActionResult& reply) const
    {
        UserPetsShopProxy::SetRefreshCount(reply.Get<int>("RefreshCount"));
        if (function == GetInfo) {
            UserPetsShopProxy::SetRefreshTime(reply.Get<DateTime>("RefreshTime"));
        }
        std::vector<UserPetsShopItem> items;
        std::ranges::transform(reply.GetList("Items"), std::back_inserter(items), ShopItem);
        UserPetsShopProxy::SetItems(std::move(items));
    }
};

/// Badges.
struct Action3413 final : Service<Action3413, 3413> {
    enum Functions { Info = 0, Random = 1, Wear = 2, Buy = 3, WorldMsg = 4, SyncBadges = 10, Settings = 11 };
    static constexpr Field Id[] = { { "id", Int32 } };
    static constexpr Field Worn[] = { { "key", Int32 }, { "ids", PlainList, Id } };
    static constexpr Field ShopItem[] = { { "id", Int32 }, { "count", Int32 } };
    static constexpr Field Badge[]
        = { { "ID", Int32 }, { "TableID", Int32 }, { "LevelExp", Int32 }, { "Stars", Int32 } };
    static constexpr Field All[] = { { "RandPoolCount", Int32 }, { "UpLevelSetting", Int32 },
        { "worn", PlainList, Worn }, { "shop", PlainList, ShopItem } };
    static constexpr Field Drawn[] = { { "RandPoolCount", Int32 }, { "result", String } };
    static constexpr Field WornList[] = { { "worn", PlainList, Worn } };
    static constexpr Field ShopList[] = { { "shop", PlainList, ShopItem } };
    static constexpr Field Message[] = { { "name", String }, { "TableID", Int32 } };
    static constexpr Field Badges[] = { { "badges", PlainList, Badge } };
    static constexpr Field Setting[] = { { "UpLevelSetting", Int32 } };
    static constexpr Answer Replies[] = { { Info, All }, { Random, Drawn }, { Wear, WornList }, { Buy, ShopList },
        { WorldMsg, Message }, { SyncBadges, Badges }, { Settings, Setting } };
    Ptr<ActionResult> Response() override { return PENDING(); } // BadgeManager; EID_SyncBadges and its kin
};

}

void AddServiceMessages(ActionFactory& factory) { factory.Add<Action2550, Action3413>(); }
