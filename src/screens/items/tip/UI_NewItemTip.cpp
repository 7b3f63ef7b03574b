#include "screens/items/UI_NewItemTip.h"

#include "core/player/PlayerDaily.h"
#include "features/items/GoodRules.h"
#include "screens/account/RewardsSeen.h"
#include "screens/items/tip/CountField.h"
#include "screens/items/tip/GoodTips.h"
#include "screens/items/tip/UI_BagSelectableItemTip.h"
#include "screens/tips/UI_Tips.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"
#include "util/Shortcuts.h"
#include "util/goods/Awards.h"
#include "util/goods/Items.h"

namespace {

bool IsWorthOffering(const DataItem& item)
{
    const auto itemId = static_cast<int>(item.id);
    return GoodRules::IsIn(PackType::Consumption, item.itemtype) && GoodRules::WhatComesFirst(item).empty()
        && Util::GetGoodCountByItemId(itemId) >= GoodRules::NeededCount(item)
        && item.itemtype != GameDefines::SoulVigorItemType && !GoodRules::IsSpentElsewhere(item.itemtype);
}

bool IsHomeOnTop()
{
    const Maybe<UIBasicPanel> top = UIFactory::Instance().GetTopPanel();
    return UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main && top && top->ResID() == UIID_Main;
}

/// Home is in front, without one of its own windows or a reward.
bool IsHomeInView()
{
    if (!IsHomeOnTop() || RewardsShow()) {
        return false;
    }
    constexpr std::string_view kWindows[]
        = { "Fr_OpenChest", "FR_CollectTip", "FR_PetList", "FR_InfoNew", "FR_PetWater", "FR_PetFood", "FR_More" };
    const View middle = View(UIFactory::Instance().GetTopPanel()->GetNode())["an_center"];
    return std::ranges::none_of(kWindows, [&middle](auto name) { return middle[name].Shown(); });
}

}

void UI_NewItemTip::GetNewItem(int itemId, int)
{
    const auto item = TableItem::Instance().GetData(itemId);
    if (!item || !UI_Tips::Instance() || UIFactory::Instance().GetFinalPushEUIResID() == PackView
        || !IsWorthOffering(*item)) {
        return;
    }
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
    if (tip && Util::IsGuiding()) {
        tip->Hide();
    } else if (tip && !tip->Shown()) {
        tip->OfferNext();
    }
}

void UI_NewItemTip::HideNewItemTip(int itemId)
{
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

/// Who has seen it and walks on isn't asked again at the next return: the bag has its own dot.
void UI_NewItemTip::OnFrame()
{
    if (_seen && !IsHomeOnTop()) {
        Close();
        return;
    }
    _seen |= Ui("Panel").Show(IsHomeInView() && !UI_Tips::Instance()->isShowingTitleGet).Shown();
}

void UI_NewItemTip::OfferNext()
{
    while (!_queue.empty()) {
        const int itemId = _queue.front();
        _queue.pop_front();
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
    _seen = false;
    TipFrame::Show();
    const DataItem& item = *TableItem::Instance().GetData(itemId);
    Kit::ShowItem(Ui("FR_Item"), itemId, ownCount);
    Ui("LB_Itemname").Text(Kit::ItemName(itemId));
    Ui("LB_ItemInfo").Text(Util::ConvertToTimeItemDes(Kit::Words(item.des_id), itemId, 1));
    const int most = std::min(ownCount, UI_BagSelectableItemTip::MostAtOnce(item));
    CountField::On(Ui("FR_Buy")).Begin(most, most);
    Ui("BT_Cancel").Click([this] { OfferNext(); });
    Ui("BT_Okay").Click([this] {
        GoodTips::OnClickUse(_itemId, CountField::On(Ui("FR_Buy")).Count());
        OfferNext();
    });
}
