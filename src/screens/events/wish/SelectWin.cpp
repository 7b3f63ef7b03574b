/*
 * Lists the options of a slot and keeps the chosen place in _selectedIndex, which BeginUpdate
 * resets, UpdateData sets and a tap moves.
 */
#include "screens/events/wish/SelectWin.h"

#include "ui/kit/Items.h"
#include "ui/kit/Lists.h"

void SelectWin::OnCreate()
{
    Ui("BT_OK").Click([this] {
        // The choice is told once more, so a preselected reward that was never tapped counts too.
        OnItemSelectedkCallback(_selectedIndex);
        OnOKBtnClickCallback(_selectedIndex);
    });
    Ui("BT_Next").Click([this] {
        // It must come before Next, which points the callbacks at the following slot.
        OnItemSelectedkCallback(_selectedIndex);
        OnNextBtnClickCallback();
    });
    for (const char* button : { "BT_Close", "FR_Bg" }) {
        Ui(button).Click([this] { OnCloseBtnClickCallback(); });
    }
}

void SelectWin::BeginUpdate(int count)
{
    _selectedIndex = 0;
    ShowRows(Ui("Scrollview/grid"), count);
    Kit::ScrollTo(Ui("FR_Choices"));
}

void SelectWin::UpdateData(int index, WishItem item, bool selected)
{
    const View cell = Row(index)["FR_Item"];
    ShowItem(cell, item);
    cell.Click([this, index] { Select(index); });
    Row(index)["LB_Name"].Text(Kit::ItemName(item.id));
    UpdateItem(index, selected);
    _selectedIndex = selected ? index : _selectedIndex;
}

void SelectWin::Select(int index)
{
    // The old mark goes first, so tapping the same row again leaves it marked.
    UpdateItem(std::exchange(_selectedIndex, index), false);
    UpdateItem(index, true);
    OnItemSelectedkCallback(index);
}

void SelectWin::UpdateActive(bool on)
{
    constexpr float kLine = -185, kApart = 163;
    Ui("BT_OK").GetNode().SetPosition({ on ? -kApart : 0, kLine });
    Ui("BT_Next").Show(on).GetNode().SetPosition({ on ? kApart : 0, kLine });
}
