/*
 * Offers newly gained usable items one after another in a small tip. GetNewItem queues the ids
 * worth offering, Show starts on the queue when no offer is open, and each answer, use or cancel,
 * leads to OfferNext until the queue is empty. _itemId is the item on offer, which has already
 * left the queue.
 */
#include "screens/items/UI_NewItemTip.h"

#include "core/player/PlayerDaily.h"
#include "engine/controls/InputField.h"
#include "features/items/GoodRules.h"
#include "screens/items/tip/CountField.h"
#include "screens/items/tip/GoodTips.h"
#include "screens/tips/UI_Tips.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"
#include "util/AtHome.h"
#include "util/Shortcuts.h"
#include "util/goods/Awards.h"
#include "util/goods/Items.h"

namespace {

// Leaves out types whose use leads to another screen, locked gifts, and items of which the player
// has fewer than one use needs.
bool IsWorthOffering(const DataItem& item)
{
    constexpr int kUsedElsewhere[]
        = { GameDefines::SoulVigorItemType, GameDefines::HeroCallItemType, 84, 85, 96, 97, 98, 99 };
    const auto itemId = static_cast<int>(item.id);
    return GoodRules::IsIn(PackType::Consumption, item.itemtype) && !GoodRules::IsLockedGift(itemId)
        && Util::GetGoodCountByItemId(itemId) >= GoodRules::NeededCount(item)
        && std::ranges::count(kUsedElsewhere, item.itemtype) == 0;
}

}

void UI_NewItemTip::GetNewItem(int itemId, int)
{
    const auto item = TableItem::Instance().GetData(itemId);
    if (!item || !UI_Tips::Instance() || UIFactory::Instance().GetFinalPushEUIResID() == PackView
        || !IsWorthOffering(*item)) {
        return;
    }
    // An id waits in the queue only once; its count is read when its turn comes, so later gains
    // are included.
    if (auto& queue = Get<UI_NewItemTip>()._queue; std::ranges::count(queue, itemId) == 0) {
        queue.push_back(itemId);
    }
    if (item->itemtype == GoodRules::kHinted) {
        PlayerDaily::Instance().ShowCostRedPoint.push_back(itemId);
    }
}

void UI_NewItemTip::Show()
{
    const auto tip = Find<UI_NewItemTip>();
    // A running guide hides the tip but leaves the queue, so the waiting items can still be
    // offered afterwards.
    if (tip && Util::IsGuiding()) {
        tip->Hide();
    } else if (tip && !tip->Shown()) {
        tip->OfferNext();
    }
}

void UI_NewItemTip::HideNewItemTip(int itemId)
{
    // Only the item on offer is withdrawn; the same id further back in the queue stays.
    if (const auto tip = Find<UI_NewItemTip>(); tip && tip->_itemId == itemId) {
        tip->Hide();
    }
}

void UI_NewItemTip::Close()
{
    if (const auto tip = Find<UI_NewItemTip>()) {
        tip->_queue.clear();
        tip->Hide();
    }
}

// Hides just the panel while the player is busy or a title is shown, so the offer itself isn't
// lost.
void UI_NewItemTip::OnFrame() { Ui("Panel").Show(Util::IsFreeAtHome() && !UI_Tips::Instance()->isShowingTitleGet); }

void UI_NewItemTip::OfferNext()
{
    while (!_queue.empty()) {
        const int itemId = _queue.front();
        _queue.pop_front();
        // Items may have been used up while they waited; those are dropped without an offer.
        if (const int owned = Util::GetGoodCountByItemId(itemId); owned > 0) {
            Offer(itemId, owned);
            return;
        }
    }
    Hide();
}

void UI_NewItemTip::Offer(int itemId, int ownCount)
{
    _itemId = itemId;
    TipFrame::Show();
    const DataItem& item = *TableItem::Instance().GetData(itemId);
    Kit::ShowItem(Ui("FR_Item"), itemId, ownCount);
    Ui("LB_Itemname").Text(Kit::ItemName(itemId));
    Ui("LB_ItemInfo").Text(Util::ConvertToTimeItemDes(Kit::Words(item.des_id), itemId, 1));
    CountField& count = CountField::On(Ui("FR_Buy"));
    // Starts at everything owned, so a plain confirmation uses the lot.
    count.Begin(ownCount, ownCount);
    InputField& field = *Ui("LB_Input").Get<InputField>();
    field.onSubmit.Set([&field, &count](const std::string&) {
        if (field.Focused()) { // else the finger is on a button, and nothing is to be used
            count.Set(count.Count());
        }
    });
    Ui("BT_Cancel").Click([this] { OfferNext(); });
    Ui("BT_Okay").Click([this, &field, &count] {
        // With an empty field the click does nothing and the offer stays.
        if (!field.Text().empty()) {
            GoodTips::OnClickUse(_itemId, count.Count());
            OfferNext();
        }
    });
}
