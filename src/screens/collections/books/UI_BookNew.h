#pragma once

#include "ui/kit/Screen.h"

class DataBook;

/// The two collection books: all entries of one, and the chosen entry with what its next level needs.
class UI_BookNew final : public Screen<UIID_Book> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnHide() override;
    void Refresh() override;

private:
    std::vector<const DataBook*> Entries() const;
    /// Turns to the lowest entry that can be raised; without one the choice stays, or is the first entry.
    void ChooseEntry();
    void ShowSwitch();
    void ShowEntry(View cell, const DataBook& entry);
    void ShowDetail();
    void ShowNeeds(const DataBook& next, int level);
    void ShowPower();

    void Upgrade();
    void OnUpgraded(Maybe<EventParam> param);
    Routine Celebrate(int itemId);

    int _showType = 1;
    int _selectItemId = 0;
    int _oldPlayerPower = 0;
    int _celebrations = 0; // only the latest hides the display
};
