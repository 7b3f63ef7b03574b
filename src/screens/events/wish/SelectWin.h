#pragma once

#include "screens/events/wish/PanelWinBase.h"

#include <vector>

/// In which the player chooses one of several rewards.
class SelectWin : public PanelWinBase {
public:
    Callback<int> OnOKBtnClickCallback, OnItemSelectedkCallback; // a place
    Callback<> OnCloseBtnClickCallback, OnLeftBtnClickCallback, OnRightBtnClickCallback, OnNextBtnClickCallback;

    struct Choice {
        WishItem item;
        std::string name;
    };

    void OnCreate() override;

    void Update(const std::vector<Choice>& choices, int selected = 0);
    void UpdateItem(int index, bool selected);
    void UpdateTitle(std::string_view text) { Text("LB_Tip", text); }
    /// Whether one can go on to the next slot.
    void UpdateActive(bool on);

private:
    void Select(int index);

    int _selectedIndex = 0;
};
