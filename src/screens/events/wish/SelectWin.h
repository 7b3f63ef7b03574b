#pragma once

#include "screens/events/wish/PanelWinBase.h"

/// In which the player chooses one of several rewards.
class SelectWin : public PanelWinBase {
public:
    Callback<int> OnOKBtnClickCallback, OnItemSelectedkCallback; // a place
    Callback<> OnCloseBtnClickCallback, OnNextBtnClickCallback;

    void OnCreate() override;

    /// Comes before the rows are filled.
    void BeginUpdate(int count);
    void UpdateData(int index, WishItem item, bool selected);
    void UpdateTitle(std::string_view text) { Ui("LB_Tip").Text(text); }
    /// Whether one can go on to the next slot.
    void UpdateActive(bool on);

private:
    View Row(int index) const { return Ui(Format("Scrollview/grid/{0}", index)); }
    void UpdateItem(int index, bool selected) { Row(index)["FR_Selected"].Show(selected); }
    void Select(int index);

    int _selectedIndex = 0;
};
