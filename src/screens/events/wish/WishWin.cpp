/*
 * Finds the window's slots and buttons once, at creation, and turns their clicks into calls of the
 * public callbacks. The setters paint what they are given and decide nothing about the draw. Slots
 * count from 0 in code but from 1 in node names, and the slot setters need OnCreate to have filled
 * _selectGridItem.
 */
#include "screens/events/wish/WishWin.h"

#include "screens/tips/UI_Tips.h"

void WishWin::OnCreate()
{
    for (int slot = 0; slot < WishManager::WishPoolSize; ++slot) {
        const View cell = Ui(Format("FR_WishPool/Award_Grid/FR_Grid_{0}", slot + 1));
        for (const char* button : { "BT_Gird", "FR_Item" }) {
            cell[button].Click([this, slot] { OnSelectClickCallback(slot); });
        }
        _selectGridItem.push_back(cell);
    }
    for (int step = 0; step < WishManager::WishProcessSize; ++step) {
        StepAward(step).Click([this, step] { OnGetAwardClickCallback(step); });
    }
    for (const char* button : { "BT_BigAward/Sprite", "BT_Change" }) {
        // Both buttons ask for slot 0, the same as a click on the first cell.
        Ui(button).Click([this] { OnSelectClickCallback(0); });
    }
    for (const char* picture : { "SP_AnimalMask", "SP_Animal" }) {
        Ui(picture).Click([this] { OnAnimationCloseBtnClickCallback(); });
    }
    Ui("BT_One/Sprite").Click([this] { OnOneBtnClickCallback(); });
    Ui("BT_Ten/Sprite").Click([this] { OnTenBtnClickCallback(); });
    Ui("BT_Info").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::WishIntro); });
    ShowMarkReached(0, true);
    UpdateFresco({});
}

void WishWin::UpdateFullIndex(int slot, WishItem item)
{
    const View cell = _selectGridItem.at(static_cast<size_t>(slot));
    ShowItem(cell["FR_Item"], item);
    // The button appears just when ShowItem has left the item hidden, so an empty item brings it
    // back.
    cell["BT_Gird"].Show(!cell["FR_Item"].Shown());
}

void WishWin::UpdateEmpty(int slot) { UpdateFullIndex(slot, {}); }

void WishWin::UpdateHightLight(int slot, bool on)
{
    _selectGridItem.at(static_cast<size_t>(slot))["SP_Chosen"].Show(on);
}

void WishWin::UpdateFresco(std::string_view icon)
{
    Ui("SP_AnimalMask").Show(icon.empty());
    if (Ui("SP_Animal").Show(!icon.empty()).Shown()) {
        Ui("SP_Animal").Picture(icon);
    }
}
