/*
 * Handles a service whose replies share one action number and differ by a function number. Replies
 * gives the field layout for each function, and Response switches on the same number to pass the
 * values to PlayerData, the buff manager, the pets' shop or event listeners. Only the selectable
 * package hands a result back to the caller; the other functions return null and work through
 * their side effects. A new function needs its number, its layout and its case together.
 */
#include "families/ServiceMessages.h"
#include "core/EventParam.h"
#include "core/events/Player.h"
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
    // Differs from Goods by the leading RefreshTime, so that field can be read only from a GetInfo
    // reply. RefreshCount is Int16 in both, but the separate RefreshCount reply uses Count with an
    // Int32; the Get calls follow these widths.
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
            // Reported while PlayerData still holds the former balance. The event comes last, so
            // its listeners read the new one.
            ReportDiamondChange(reply.Get<int>("change"), reply.Get<std::string>("reason"));
            PlayerData::Instance().RmbDiamond = reply.Get<int>("diamonds");
            SendEvent(EID_PlayerBaseDataChanged);
            break;
        case UseSelectablePackage:
            // The outcome goes to whoever made the request; no state is changed here.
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
            // The bought item travels only inside the event; unlike RefreshItem, this case doesn't
            // update the shop proxy.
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
            // A buff for which no adapter can be made is left out, and the others still reach the
            // manager.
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

    // Shared by GetInfo and RefreshList, which both bring a full set of goods. The item list is
    // built completely before it is handed over in one call.
    void UpdateShop(const ActionResult& reply) const
    {
        UserPetsShopProxy::SetRefreshCount(reply.Get<int16_t>("RefreshCount"));
        // A RefreshList reply has no RefreshTime, so the time set by an earlier GetInfo is left as
        // it is.
        if (function == GetInfo) {
            UserPetsShopProxy::SetRefreshTime(reply.Get<DateTime>("RefreshTime"));
        }
        std::vector<UserPetsShopItem> items;
        std::ranges::transform(reply.GetList("Items"), std::back_inserter(items), ShopItem);
        UserPetsShopProxy::SetItems(std::move(items));
    }
};

}

void AddServiceMessages(ActionFactory& factory) { factory.Add<Action2550>(); }
