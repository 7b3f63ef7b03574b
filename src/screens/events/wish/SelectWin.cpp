#include "screens/events/wish/SelectWin.h"

#include "engine/controls/ScrollView.h"
#include "ui/framework/UIHelp.h"

void SelectWin::OnCreate()
{
    Click("BT_OK", [this] {
        OnItemSelectedkCallback(_selectedIndex);
        OnOKBtnClickCallback(_selectedIndex);
    });
    Click("BT_Next", [this] {
        OnItemSelectedkCallback(_selectedIndex);
        OnNextBtnClickCallback();
    });
    for (const char* button : { "BT_Close", "FR_Bg" }) {
        Click(button, [this] { OnCloseBtnClickCallback(); });
    }
    Click("BT_Left", [this] { OnLeftBtnClickCallback(); });
    Click("BT_Right", [this] { OnRightBtnClickCallback(); });
}

void SelectWin::Update(const std::vector<Choice>& choices, int selected)
{
    _selectedIndex = selected;
    const auto grid = GetNode().Find("Scrollview/grid");
    if (!grid) {
        return;
    }
    int index = 0;
    UIHelp::FillGrid(*grid, choices, [&](Node& cell, const Choice& choice) {
        const int place = index++;
        if (const auto slot = cell.Find("FR_Item")) {
            ShowItem(*slot, choice.item);
        }
        UIHelp::RegEvent(cell, "FR_Item", [this, place](Node&) { Select(place); });
        UIHelp::UpdateLabelText(cell, "LB_Name", choice.name);
        UIHelp::SetActive(cell, "FR_Selected", place == selected);
    });
    if (const auto view = UIHelp::GetComponent<ScrollView>(GetNode(), "Scrollview")) {
        view->ResetPosition();
    }
}

void SelectWin::UpdateItem(int index, bool selected)
{
    UIHelp::SetActive(UIHelp::GetChild(GetNode().Find("Scrollview/grid"), index), "FR_Selected", selected);
}

void SelectWin::Select(int index)
{
    UpdateItem(_selectedIndex, false);
    UpdateItem(index, true);
    _selectedIndex = index;
    OnItemSelectedkCallback(index);
}

void SelectWin::UpdateActive(bool on)
{
    constexpr float kLine = -185;
    constexpr float kApart = 163;
    UIHelp::SetActive(GetNode(), "BT_Next", on);
    UIHelp::UpdateLocalPostion(GetNode(), "BT_OK", { on ? -kApart : 0, kLine });
    UIHelp::UpdateLocalPostion(GetNode(), "BT_Next", { on ? kApart : 0, kLine });
}
