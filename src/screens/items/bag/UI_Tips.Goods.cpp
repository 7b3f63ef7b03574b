/*
 * Passes calls about goods, equipment breaking and new items on from UI_Tips to the tip frames
 * that do the work, keeping no state of its own.
 */
#include "screens/tips/UI_Tips.h"

#include "protocol/MessageEvents.h"
#include "screens/items/UI_NewItemTip.h"
#include "screens/items/bag/EquipBreakFrame.h"
#include "screens/items/tip/BreakDown.h"
#include "screens/items/tip/GoodTips.h"
#include "screens/items/tip/UI_BagSelectableItemTip.h"

Maybe<UI_NewItemTip> UI_Tips::NewItemTip() { return &TipFrame::Get<UI_NewItemTip>(); }

void UI_Tips::HideNewItemTip(int itemId) { UI_NewItemTip::HideNewItemTip(itemId); }

Maybe<UI_BagSelectableItemTip> UI_Tips::GetBagSelectableItemTip() { return &TipFrame::Get<UI_BagSelectableItemTip>(); }

void UI_Tips::ShowGoodTips(const GoodTipParam& tipParam) { TipFrame::Get<GoodTips>().Show(tipParam); }

void UI_Tips::HideGoodTips()
{
    // Find may come back empty, and then there is nothing to hide; the show methods use Get and
    // call its result without a test.
    if (const auto tip = TipFrame::Find<GoodTips>()) {
        tip->Hide();
    }
}

void UI_Tips::ShowBreakDown(const std::vector<Ptr<GoodData>>& goods, int index)
{
    TipFrame::Get<BreakDown>().Show(goods, index);
}

void UI_Tips::BreakSetDataReset() { TipFrame::Get<EquipBreakFrame>().BreakSetDataReset(); }

void UI_Tips::RefreshBreakSet() { TipFrame::Get<EquipBreakFrame>().Open(); }

void UI_Tips::EventEquipBreakNewReturn(Maybe<EventParam> param)
{
    // An event of another type fails the cast and is dropped, so the frame hears just of real
    // break results.
    if (const auto broken = param.As<EventEquipBreakNew>()) {
        TipFrame::Get<EquipBreakFrame>().OnBroken(broken->breakUid, broken->returnStrongStone);
    }
}
