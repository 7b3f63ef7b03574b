/*
 * Uses an item in the way its type asks for. OnClickUse tries the paths in order and the first
 * that fits ends the search: gifts, typed items, items that lead to another screen, buffs, and
 * last a plain request. The callback is handed to the requests of the gift, typed and plain paths;
 * refusals and jumps to other screens return without calling it. Counts are checked against
 * GoodRules::NeededCount on the gift and typed paths only.
 */
#include "screens/items/tip/GoodTips.h"

#include "core/EventManager.h"
#include "core/events/Items.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "features/home/NoticeManager.h"
#include "features/items/BagEvents.h"
#include "features/items/GoodRules.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/UnitRequests.h"
#include "net/services/UserBuffService.h"
#include "net/services/UserService.h"
#include "screens/items/tip/UI_BagSelectableItemTip.h"
#include "screens/shops/vip/VIPOpenParam.h"
#include "settings/EquipmentSettings.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Boxes.h"
#include "util/Jumps.h"
#include "util/goods/Items.h"
#include "util/goods/Vip.h"

namespace {

/// Tells the player when it isn't.
bool IsEnoughToUse(const DataItem& item, int count)
{
    constexpr int kTooFew = 530302;
    const int needed = GoodRules::NeededCount(item);
    if (count < needed) {
        Kit::Say(Kit::Words(kTooFew, needed));
    }
    return count >= needed;
}

void OpenGiftItem(const DataItem& item, int count, Callback<> callback)
{
    constexpr int kLastWay = 9;
    const auto itemId = static_cast<int>(item.id);
    if (GoodRules::IsLockedGift(itemId)) {
        Kit::Say(Kit::Words("神器系统解锁后可打开"));
        return;
    }
    // The gift's row is found by the item's itemId field, whereas the lock check and the requests
    // go by its id.
    const auto gift = TableSelectableGift::Instance().GetData(item.itemId);
    // IsEnoughToUse stands last because it speaks to the player: a missing gift or a type outside
    // 1 to 9 ends in silence.
    if (!gift || gift->Type < 1 || gift->Type > kLastWay || !IsEnoughToUse(item, count)) {
        return;
    }
    if (Util::IsNeedToSelectGift(item.itemtype, gift->Type)
        || Util::IsNeedToSelectLimitBox(item.itemtype, gift->Type)) {
        // The tip counts packs, not items: 12 items at 5 a pack make 2 packs. std::max keeps a
        // needed count of 0 from being a divisor. The `true` lets the tip send the choice itself.
        TipFrame::Get<UI_BagSelectableItemTip>().Display(count / std::max(GoodRules::NeededCount(item), 1), item, *gift,
            true, [callback](const std::string&) { callback(); });
    } else if (Util::IsNeedToSelectGet(item.itemtype, gift->Type)) {
        // Nothing is left to choose here, so all entries are sent at once: {101, 2} and {102, 1}
        // become "101,2;102,1".
        std::vector<std::string> all;
        for (const Ints& entry : gift->Items) {
            all.push_back(Format("{0},{1}", entry.at(0), entry.at(1)));
        }
        UserService::UseSelectableItem(itemId, count, Text::Join(all, ";"), [callback] { callback(); });
    } else {
        NetManager::RequestSelectGiftRandom(itemId, count, [callback] { callback(); });
    }
}

bool HasAllStars(int stageId)
{
    constexpr int kAllStars = 3;
    const auto stages = PlayerStages::Instance().stageInfo;
    const auto stage = stages ? stages->stageDic.Get(stageId) : nullptr;
    // Adds up the stars: 1, 1, 1 makes 3 and passes, 1, 1, 0 doesn't. A stage without a record
    // counts as not finished.
    return stage && std::reduce(stage->stars.begin(), stage->stars.end()) >= kAllStars;
}

void UseTypedItem(const DataItem& item, int count, Callback<> callback)
{
    if (const int stage = GameDefines::UserSandLimitStage;
        item.itemtype == GameDefines::BreakSandItemType && !HasAllStars(stage)) {
        Kit::Say(Kit::Words("在关卡{0}三星通关之后才能使用突破扫荡卡", stage));
    } else if (IsEnoughToUse(item, count)) {
        // The count is capped only after the check for enough, so 75 boxes of equipment go out as
        // 60, with a message.
        NetManager::RequestUseCostTypeItem(
            static_cast<int>(item.id), UI_BagSelectableItemTip::CappedCount(item, count), [callback] { callback(); });
    }
}

void OfferSoulItem(int itemId)
{
    const GoodList& goods = PlayerBag::Instance().goodList;
    const auto held = std::ranges::find_if(goods, [=](const auto& good) { return good->itemId == itemId; });
    auto param = MakePtr<EventSoulUseOpenParam>();
    // The event is sent even if the bag holds no such item, with a null good, so its listeners
    // must allow for that.
    param->good = held == goods.end() ? nullptr : *held;
    EventManager::Instance().SendEvent(EID_SoulUseOpen, param);
}

void GoToHeroCall()
{
    if (!Util::IsUnLockHeroCallAndTips()) {
        return;
    }
    auto param = MakePtr<OpenUIShopNewParam>();
    param->tag = 1;
    OpenScreen(UIID_ShopNew, param);
}

/// For what is used on another screen; false for all else.
bool LeadToPlaceOfUse(const DataItem& item)
{
    constexpr int kHeroEvent = 49, kDiceEvent = 50; // rows of the table of jumps
    const int type = item.itemtype;
    if (type == GameDefines::VIPMedalItemType) {
        auto param = MakePtr<VIPOpenParam>();
        param->isOpenVipUse = true;
        OpenScreen(UIID_VipNew, param);
    } else if (type == GameDefines::SoulVigorItemType) {
        OfferSoulItem(static_cast<int>(item.id));
    } else if (type == GameDefines::HeroCallItemType) {
        GoToHeroCall();
    } else if (type == 84 || type == 85) {
        Util::SkipCommonFunction(kHeroEvent);
    } else if (type >= 96 && type <= 99) {
        Util::SkipCommonFunction(kDiceEvent);
    } else {
        return false;
    }
    // Also true when the hero call is still locked: the item then counts as dealt with, and no
    // request for it follows.
    return true;
}

}

void GoodTips::OnClickUse(int itemId, int saleCount, Callback<> callback)
{
    constexpr int kTyped[] = { GameDefines::SummonItemType, GameDefines::BreakSandItemType,
        GameDefines::MoneySandItemType, GameDefines::BentoItemType, GameDefines::ExpSandItemType,
        GameDefines::EquipPieceItemType, GoodRules::kTreasurePiece, GoodRules::kEquipBox };
    const auto item = TableItem::Instance().GetData(itemId);
    if (!item) {
        return;
    }
    // `marked` refers to the player's own list, and std::erase removes every copy of the id. The
    // bag's notice is refreshed only if something was removed, and stays on while other items are
    // marked. The mark goes even if the use is refused further down.
    if (Ints& marked = PlayerDaily::Instance().ShowCostRedPoint; std::erase(marked, itemId) > 0) {
        NoticeManager::Instance().RefreshNotice(NoticeType::Bag, !marked.empty());
    }
    if (Util::IsSelectableGift(item->itemtype)) {
        OpenGiftItem(*item, saleCount, std::move(callback));
    } else if (std::ranges::count(kTyped, item->itemtype) > 0) {
        UseTypedItem(*item, saleCount, std::move(callback));
    } else if (!LeadToPlaceOfUse(*item) && !UserBuffService::GainBuff(itemId, saleCount)) {
        // GainBuff runs only for items that lead nowhere else, and this request only when it
        // returns false.
        NetManager::RequestUseCostItem(itemId, saleCount, [callback] { callback(); });
    }
}
